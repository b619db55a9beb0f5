/*
 * Builds a still picture of a full board once, in the constructor, and repeats it in Draw. Shelves
 * and goods become scene objects in world units, which the scene layer paints; the wall, pills,
 * buttons and texts are placed on the virtual screen and painted directly. The content stays the
 * same between frames, so each one asks for the same drawing.
 */
using System.Numerics;
using Quill.Common;
using Tern.Engine;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Benchmarks;

/// <summary>As much as a full board shows: fifteen shelves with two rows of goods, their counts, bars and buttons.</summary>
internal sealed class BoardScene : ILayer
{
    /// <summary>World units of one unit of the pictures.</summary>
    private const float Shelf = 1 / 200f;
    private const float Good = 1 / 256f;

    private static readonly string[] Goods =
        ["teddy", "boba", "cactus", "carrot", "cookies", "donuts", "duck", "guitar", "honey", "ketchup", "lollipop", "milk", "palm", "robot"];

    private readonly List<(TextBlock Text, Vector2 At)> texts = [];
    private readonly Picture wall = Assets.Current.PictureNow("boxes/w5");
    private readonly Picture button = Assets.Current.PictureNow("ui/btn_green_m");
    private readonly Picture pill = Assets.Current.PictureNow("ui/pill");

    public BoardScene()
    {
        for (var shelf = 0; shelf < 15; shelf++)
        {
            // Three columns at -3.6, 0 and 3.6. The whole-number division gives the row before it
            // is scaled: shelf 7 is in row 2, at x 0 and y 9 - 5.2 = 3.8.
            var (x, y) = ((shelf % 3 - 1) * 3.6f, 9 - shelf / 3 * 2.6f);
            Place("boxes/box3", 0, x, y + 1.2f, Shelf, Color.White);
            for (var slot = -1; slot <= 1; slot++)
            {
                // Neighbouring slots take consecutive goods and wrap after the fourteenth: shelf 4
                // gets 12, 13 and then 14 % 14 = 0.
                var good = "cards/" + Goods[(shelf * 3 + slot + 1) % Goods.Length];
                // The back row is the same picture at the same place, darkened and at 92% of the
                // size, with a role of its own.
                Place(good, 1, x + slot, y, 0.92f * Good, new Color(168, 150, 150));
                Place(good, 2, x + slot, y, Good, Color.White);
            }
            Write($"{shelf + 1}", 48, new Vector2(180 + shelf % 3 * 360, 480 + shelf / 3 * 250));
        }
        for (var i = 0; i < 8; i++) Write("Play on", 46, new Vector2(60 + i % 4 * 250, i < 4 ? 90 : 1900));
        Write("03:24", 72, new Vector2(460, 230));
    }

    public void Draw(Painter painter)
    {
        // The wall fills the whole virtual screen, so it has to be painted first or it would cover
        // the rest.
        painter.Draw(wall, new Rect(0, 0, VirtualScreen.Width, VirtualScreen.Height));
        SceneLayer.Current.Draw(painter);
        for (var i = 0; i < 4; i++)
        {
            painter.Draw(pill, new Rect(40 + i * 250, 80, 220, 78));
            painter.Draw(button, new Rect(40 + i * 250, 1860, 220, 144));
        }
        foreach (var (text, at) in texts) painter.DrawText(text, at);
    }

    private static void Place(string picture, int role, float x, float y, float size, Color colour)
    {
        var sprite = new SceneObject(picture) { Position = new Vector3(x, y, 0) }.Add<SpriteRenderer>();
        sprite.Picture = Assets.Current.PictureNow(picture);
        sprite.UnitSize = size;
        sprite.Role = role;
        sprite.Color = colour;
    }

    private void Write(string text, float size, Vector2 at) =>
        texts.Add((new TextBlock { Text = text, Style = new TextStyle { Size = size, Outline = 5, Drop = new Vector2(0, 5) } }, at));
}
