namespace Quill.Common;

/// <summary>Plays the named states of a piece. What waits for a state reads it here, whoever draws it.</summary>
public interface IAnimator
{
    bool IsDestroyed { get; }

    /// <summary>The name of the state that plays or has played last.</summary>
    string State { get; }

    /// <summary>1 when the state has run to its end once.</summary>
    float NormalizedTime { get; }

    void Play(string name);
}
