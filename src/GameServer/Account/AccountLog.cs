using tern.Log;

namespace Tern.GameServer;

/// <summary>Passes on what goes wrong in an account, and leaves out what every game tells of itself.</summary>
internal sealed class AccountLog(SHostLog world, AccountRow account) : SHostLog
{
    public override void Write(Level level, string line)
    {
        if (level >= Level.WARN) world.Write(level, $"{line} (account {account.Id})");
    }
}
