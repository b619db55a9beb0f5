namespace tern.Game;

/// <summary>Sparks where things land one after the other: each has a little time of its own before its turn comes again.</summary>
internal sealed class SGainSparks
{
    private const int Count = 6;
    private readonly SUIGainEffect[] sparks = new SUIGainEffect[Count];
    private int next;

    public SGainSparks(UiComponent aPlace)
    {
        for (var i = 0; i < Count; i++)
        {
            sparks[i] = SUIGainEffect.CreateInstance()!;
            aPlace.Add(sparks[i]);
        }
    }

    public void Play()
    {
        sparks[next].ClipSet!.Play("show").Forget();
        next = (next + 1) % Count;
    }
}
