using System.Numerics;

namespace Tern.Playground;

/// <summary>Plays the fingers that a mouse lacks, beside those that are really there.</summary>
internal sealed class ScriptedFingers : SceneComponent, IInputSource
{
    /// <summary>Far from the numbers that the window gives.</summary>
    private const int First = 1000;

    private readonly IInputSource? real = Gestures.Current.Source;
    private readonly ScriptedInput script = new();

    /// <summary>Lets one finger for each way go down, follow it from 0 to 1, and up again.</summary>
    public async Task Touch(double seconds, params Func<float, Vector2>[] ways)
    {
        for (var i = 0; i < ways.Length; i++) script.Down(ways[i](0), First + i);
        var loop = SHost.Current.Loop;
        for (var start = loop.Time; loop.Time < start + seconds;)
        {
            await this.DelayFrame(1);
            var share = (float)Math.Min((loop.Time - start) / seconds, 1);
            for (var i = 0; i < ways.Length; i++) script.Move(ways[i](share), First + i);
        }
        for (var i = 0; i < ways.Length; i++) script.Up(ways[i](1), First + i);
        await this.DelayFrame(1);
    }

    void IInputSource.Read(IInputSink sink)
    {
        real?.Read(sink);
        ((IInputSource)script).Read(sink);
    }

    protected override void OnEnable() => Gestures.Current.Source = this;

    protected override void OnDisable()
    {
        Gestures.Current.CancelAll();
        Gestures.Current.Source = real;
    }
}
