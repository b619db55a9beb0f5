using Microsoft.Xna.Framework.Graphics;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine;

/// <summary>Something that fills the virtual screen or stands on it: the board, the interface, an overlay.</summary>
public interface ILayer
{
    void Draw(Painter painter);
}

/// <summary>The picture of one host: its layers from back to front, drawn into a window or a texture of any size.</summary>
public sealed class Display : IDisposable
{
    /// <summary>Shows where nothing has been drawn yet.</summary>
    public static readonly Color Ground = new(0x1E, 0x6F, 0x7C);

    private static readonly SPerHost<Slot> Hosts = new(static _ => new Slot());
    private readonly List<(int Order, ILayer Layer)> layers = [];
    private readonly SHost host;

    public Display(SHost host, GraphicsDevice device)
    {
        this.host = host;
        DriverMemory.Keep();
        Device = device;
        Painter = new Painter(device);
        Hosts.Of(host).Display = this;
    }

    public static Display Current =>
        Hosts.Current.Display ?? throw new InvalidOperationException("This host has no picture.");

    public static bool Exists => Hosts.Current.Display != null;

    public GraphicsDevice Device { get; }

    public Painter Painter { get; }

    public VirtualScreen Screen { get; } = new();

    public Surroundings Surroundings { get; } = new();

    public void Add(ILayer layer, int order)
    {
        var at = layers.FindIndex(other => other.Order > order);
        layers.Insert(at < 0 ? layers.Count : at, (order, layer));
    }

    public void Remove(ILayer layer) => layers.RemoveAll(other => other.Layer == layer);

    /// <summary>Draws all layers into what the device draws to now, which has this size.</summary>
    public void Draw(int pixelsWide, int pixelsHigh)
    {
        Screen.Resize(pixelsWide, pixelsHigh);
        if (Screen.HasBeyond) Surroundings.Capture();
        Device.Clear(Ground);
        Painter.Begin(Screen.ToPixels, Screen.InPixels, new Rect(0, 0, pixelsWide, pixelsHigh));
        Surroundings.Draw(Painter, new Rect(0, 0, VirtualScreen.Width, VirtualScreen.Height));
        DrawLayers(int.MinValue, int.MaxValue);
        Painter.End();
    }

    /// <summary>Draws the layers below an order, for a blurred picture of what lies behind a window.</summary>
    public void DrawLayers(int from, int below)
    {
        for (var i = 0; i < layers.Count; i++)
            if (layers[i].Order >= from && layers[i].Order < below) layers[i].Layer.Draw(Painter);
    }

    public void Dispose()
    {
        Surroundings.Dispose();
        Painter.Dispose();
        if (Hosts.Of(host).Display == this) Hosts.Of(host).Display = null;
    }

    private sealed class Slot
    {
        public Display? Display;
    }
}
