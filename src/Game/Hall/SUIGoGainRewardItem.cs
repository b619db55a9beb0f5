using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace tern.Game;

public partial class SUIGoGainRewardItem
{
    private Way? way;

    /// <summary>Lets the icon fly; the task ends when it has landed. It aims late, so that it also hits what moves.</summary>
    /// <param name="aClip">How it flies: a clip of reward_flight.</param>
    /// <param name="aFrom">Where it comes from, on the screen.</param>
    /// <param name="aTo">Where it goes.</param>
    /// <param name="aBend">Stretches the way, so that no two take the same.</param>
    /// <param name="aSkipped">The part of the flight that is left out at its start.</param>
    public async Task Fly(string aClip, Vector2 aFrom, Func<Vector2> aTo, Vector2 aBend, float aSkipped = 0)
    {
        var start = Parent!.FromScreen(aFrom);
        SetPosition(start.X - 1, start.Y - 1);
        (way ??= new Way(m_icon)).Begin(start.X, aTo, aBend);
        Visible = true;
        try
        {
            await ClipSet![null].Play(aClip, aSkipped);
        }
        finally
        {
            Visible = false;
        }
    }

    protected override IClipPart? FindClipPart(string name) => name == "icon" ? way : base.FindClipPart(name);

    private sealed class Way(UiComponent icon) : IClipPart
    {
        /// <summary>An icon rests in full view, also when it comes from a corner.</summary>
        private const float Edge = 92;

        private readonly IClipPart part = icon;
        private Func<Vector2> target = static () => default;
        private Vector2 bend;
        private float start;
        private bool aims;

        public float X { get => part.X / bend.X; set => part.X = Math.Clamp(value * bend.X, Edge - start, VirtualScreen.Width - Edge - start); }

        public float Y { get => part.Y / bend.Y; set => part.Y = value * bend.Y; }

        public float ScaleX { get => part.ScaleX; set => part.ScaleX = value; }

        public float ScaleY { get => part.ScaleY; set => part.ScaleY = value; }

        public float Rotation { get => part.Rotation; set => part.Rotation = value; }

        public float Alpha { get => part.Alpha; set => part.Alpha = value; }

        public Color Tint { get => part.Tint; set => part.Tint = value; }

        public bool Visible { get => part.Visible; set => part.Visible = value; }

        public string? Picture { get => part.Picture; set => part.Picture = value; }

        public float Value
        {
            get => part.Value;
            set
            {
                if (value != 0 && !aims)
                {
                    aims = true;
                    icon.FlyTo(target());
                }
                part.Value = value;
            }
        }

        public void Begin(float from, Func<Vector2> to, Vector2 by)
        {
            (start, target, bend, aims) = (Math.Clamp(from, Edge, VirtualScreen.Width - Edge), to, by, false);
            part.Value = 0;
        }
    }
}
