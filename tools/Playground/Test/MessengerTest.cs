using CommunityToolkit.Mvvm.Messaging;
using Quill.UI;
using Tern.Playground;

namespace tern.Game.Test;

/// <summary>Sends a reply to whoever waits for one, and texts to a channel.</summary>
public sealed class MessengerTest : SceneComponent
{
    private const string Channel = "chatroom1";
    private bool finished;

    private static IMessenger Bus => SWindow.Messenger;

    protected override void OnStart()
    {
        Subscribes().Forget();
        Bus.Send(new CmdResponseMessage<PbUnionCreateResponse>(new SCommand(), new PbUnionCreateResponse()));
        Bus.Register<MessengerTest, string, string>(this, Channel, static (_, text) => EngineLog.Write("Received Message:{0}", text));
        Bus.Send("hello, this is message 1", Channel);
        Bus.Send("hello, this is message 2", Channel);
    }

    protected override void OnDestroy() => Bus.UnregisterAll(this);

    private async Task Subscribes()
    {
        EngineLog.Write("Subscribes begin");
        finished = false;
        Bus.Register<MessengerTest, CmdResponseMessage<PbUnionCreateResponse>>(this, static (test, message) =>
        {
            EngineLog.Write("Received Message:{0}", message);
            test.finished = true;
        });
        EngineLog.Write("Subscribes waiting...");
        await this.WaitUntil(() => finished);
        EngineLog.Write("Subscribes finish");
        Bus.Unregister<CmdResponseMessage<PbUnionCreateResponse>>(this);
    }
}
