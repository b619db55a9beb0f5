namespace tern.Game;

/// <summary>
/// Gifts as the present configuration has them. A server may bring another one while somebody plays, and both sides go by
/// it at once; what was taken stays taken, by its place.
/// </summary>
/// <param name="aConfigured">Makes them of the configuration.</param>
internal sealed class SGifts<T>(Func<IEnumerable<T>> aConfigured) where T : SGift
{
    private T[] all = [];
    private string? version;

    public T[] All
    {
        get
        {
            var present = SGameConfig.Inst.Version.V;
            if (version != present) (version, all) = (present, Made(all.Select(static gift => gift.Received)));
            return all;
        }
    }

    /// <summary>Begins anew.</summary>
    /// <param name="aReceived">What has been taken already, by its place.</param>
    public void Renew(IEnumerable<bool> aReceived) => (version, all) = (SGameConfig.Inst.Version.V, Made(aReceived));

    private T[] Made(IEnumerable<bool> received)
    {
        T[] made = [.. aConfigured()];
        foreach (var (gift, taken) in made.Zip(received)) gift.Received = taken;
        return made;
    }
}
