namespace tern.Game;

/// <summary>Where the play of a level stands.</summary>
public enum EPlayStatus
{
    UnInited = 0,
    Preparing = 1,
    Ready = 2,
    Playing = 3,
    Ending = 4,
    Impasse = 5,
    Pause = 6,
    Win = 7,
    Loss = 8,
}
