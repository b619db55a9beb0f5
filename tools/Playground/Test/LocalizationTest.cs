using Tern.Playground;

namespace tern.Game.Test;

public sealed class LocalizationTest : SceneComponent
{
    protected override void OnStart() => EngineLog.Write("{0}", SLocalization.Inst.GetText("launcher.title"));
}
