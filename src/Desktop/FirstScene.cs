using System.Numerics;
using Tern.Engine;

namespace Tern.Desktop;

/// <summary>A wall, a title that breathes, and a teddy that follows the pointer.</summary>
internal sealed class FirstScene : ILayer
{
    private readonly TextBlock title = new()
    {
        Text = "Tern",
        Style = new TextStyle { Size = 160, Outline = 10, Drop = new Vector2(0, 10) },
    };

    private Vector2 pointer = new(540, 1080);

    public static void Open()
    {
        var scene = new FirstScene();
        Gestures.Current.Hovered += point => scene.pointer = point;
        Gestures.Current.Moved += pointer => scene.pointer = pointer.Point;
        Display.Current.Add(scene, 0);
    }

    public void Draw(Painter painter)
    {
        var assets = Assets.Current;
        painter.Draw(assets.Picture("boxes/w5"), new Rect(0, 0, VirtualScreen.Width, VirtualScreen.Height));
        var breath = 1 + 0.03f * MathF.Sin((float)SHost.Current.Loop.Time * 2);
        painter.Push(Matrix3x2.CreateScale(breath) * Matrix3x2.CreateTranslation(540, 600));
        painter.DrawText(title, -title.Size / 2);
        painter.Pop();
        painter.Draw(assets.Picture("cards/teddy"), new Rect(pointer.X - 95, pointer.Y - 190, 190, 380));
    }
}
