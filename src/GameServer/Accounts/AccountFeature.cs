namespace Tern.GameServer;

/// <summary>The settings that the server keeps for a player.</summary>
internal sealed class AccountFeature : IServerFeature
{
    public void Save(PbGameData data) => data.Setting = SRemoteSetting.Inst.PbData;
}
