namespace tern.Game;

/// <summary>A member asks for lives. Each of the others can give one, until there are enough.</summary>
public sealed class SUnionAppeal
{
    public const int MostHelps = 5;

    public long accountId { get; private set; }

    /// <summary>By the server's clock.</summary>
    public long createAt { get; private set; }

    /// <summary>Lives received.</summary>
    public int helpTimes { get; private set; }

    /// <summary>When each helper gave, by their account key.</summary>
    public SDictionary<string, long> helpers { get; private set; } = new();

    public bool IsFull => helpTimes >= MostHelps;

    public SUnionAppeal()
    {
    }

    internal SUnionAppeal(long aAccountId) => accountId = aAccountId;

    public void Setup(PbUnionAppeal aPbData)
    {
        (accountId, createAt, helpTimes) = (aPbData.AccountId, aPbData.CreateAt, aPbData.HelpTimes);
        helpers = new();
        foreach (var (key, at) in aPbData.Helpers) helpers[key] = at;
    }

    public void Help(long aHelperAccountId) => Help(SUnion.KeyOf(aHelperAccountId));

    public void Help(string aHelperKey)
    {
        helpers[aHelperKey] = STime.ServerNowAt();
        helpTimes++;
    }

    public bool Helped(long aHelperAccountId) => Helped(SUnion.KeyOf(aHelperAccountId));

    public bool Helped(string aHelperKey) => helpers.ContainsKey(aHelperKey);

    /// <summary>The member asks anew.</summary>
    internal void Renew() => (createAt, helpTimes, helpers) = (STime.ServerNowAt(), 0, new());
}
