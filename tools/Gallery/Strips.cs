using System.Numerics;
using Quill.Common;
using Tern.Driver;
using Tern.Engine;

namespace Tern.Gallery;

/// <summary>Draws the clips of one file: each a row of moments, from its beginning to its end.</summary>
internal static class Strips
{
    private const int Columns = 9;
    private const float Cell = VirtualScreen.Width / Columns;

    public static void Draw(GameDriver driver, string name, string folder)
    {
        var file = ClipFile.Open(Assets.Current.PathOf($"motion/{name}.json"));
        // A piece of the board stands around its own origin, a screen fills the whole of it.
        var isPiece = file.Parts.Values.Where(part => part.In == null).All(part => part.At.X < 200);
        var frame = isPiece ? new Rect(-220, -300, 440, 440) : new Rect(0, 0, VirtualScreen.Width, VirtualScreen.Height);
        var scale = Cell / frame.Width;
        var sheet = new Sheet(frame, scale);
        driver.Display.Add(sheet, order: 0);
        driver.Resize((int)VirtualScreen.Width, (int)VirtualScreen.Height);

        var longest = file.Clips.Max(clip => clip.Length);
        var starts = file.Clips.SelectMany((clip, row) => Enumerable.Range(0, Columns)
            .Select(column => (Clip: clip, Row: row, Column: column, At: longest - clip.Length * column / (Columns - 1.001))));
        var time = 0.0;
        foreach (var (clip, row, column, at) in starts.OrderBy(start => start.At))
        {
            driver.Pass(at - time);
            time = at;
            var figure = new ClipFigure(file);
            figure.Clips[clip.Animator].Play(clip.Name).Forget();
            sheet.Figures.Add((figure, new Vector2(column * Cell, row * frame.Height * scale)));
        }
        driver.Pass(longest - time);
        driver.Save(Path.Combine(folder, $"motion-{name}.png"));
        foreach (var (figure, _) in sheet.Figures) figure.Dispose();
        driver.Display.Remove(sheet);
    }

    private sealed class Sheet(Rect frame, float scale) : ILayer
    {
        public List<(ClipFigure Figure, Vector2 At)> Figures { get; } = [];

        public void Draw(Painter painter)
        {
            painter.Fill(new Rect(0, 0, VirtualScreen.Width, VirtualScreen.Height), new(0x5C, 0xC8, 0xC4));
            foreach (var (figure, at) in Figures)
            {
                painter.PushClip(new Rect(at.X, at.Y, frame.Width * scale, frame.Height * scale));
                painter.Push(Matrix3x2.CreateTranslation(-frame.X, -frame.Y) * Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(at));
                figure.Draw(painter);
                painter.Pop();
                painter.PopClip();
            }
        }
    }
}
