namespace tern.Game;

/// <summary>
/// The running pass, whose better track can be bought. The event that has one is a feature of the player and implements this.
/// </summary>
public interface IPremiumPass
{
    /// <summary>Of the running pass; empty while there is none.</summary>
    string PassUid { get; }

    /// <summary>The product that opens its better track.</summary>
    string PremiumSku { get; }

    long PassEndAt { get; }

    bool IsPremium { get; }

    void EnablePremium();

    /// <summary>None while no pass runs.</summary>
    static IPremiumPass? Current => SPlayerFeatures.All.OfType<IPremiumPass>().FirstOrDefault(pass => pass.PassUid.Length > 0);
}
