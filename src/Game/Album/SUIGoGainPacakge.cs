/*
 * Lets an animation clip move cards that live in a list. FindClipPart answers the clip's card
 * names with Flight objects, which hold only the owner and an index and look the card up at each
 * read or write. A flight can therefore be made before its card exists. Reads come from the
 * flight's first card, while writes may reach several.
 */
using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace tern.Game;

public partial class SUIGoGainPacakge
{
    /// <summary>
    /// Clip names count from 1 and the list from 0: "card3" drives item 2. A name without a number
    /// after the prefix goes to the base class.
    /// </summary>
    private const string Card = "card";

    /// <summary>So many cards have a flight of their own; all further ones fly with the last.</summary>
    private const int Flights = 5;

    private static readonly Vector2 PackMouth = new(540, 1260);

    /// <summary>The cards are in a list, which makes them when it is filled.</summary>
    protected override IClipPart? FindClipPart(string name) =>
        name.StartsWith(Card, StringComparison.Ordinal) && int.TryParse(name[Card.Length..], out var number)
            ? new Flight(this, number - 1) : base.FindClipPart(name);

    /// <summary>A card on its way from the pack (0) to its place in the list (1).</summary>
    private sealed class Flight(SUIGoGainPacakge owner, int index) : IClipPart
    {
        /// <summary>
        /// Divided by the list's scale, so that the clip's distances hold on the screen: 100 in a
        /// list scaled to 0.5 becomes 200 on the card.
        /// </summary>
        public float X { get => Any?.X ?? 0; set => Each(value / owner.m_listCard.Scale.X, static (card, x) => card.X = x); }

        public float Y { get => Any?.Y ?? 0; set => Each(value / owner.m_listCard.Scale.Y, static (card, y) => card.Y = y); }

        public float ScaleX { get => Any?.ScaleX ?? 1; set => Each(value, static (card, scale) => card.ScaleX = scale); }

        public float ScaleY { get => Any?.ScaleY ?? 1; set => Each(value, static (card, scale) => card.ScaleY = scale); }

        public float Rotation { get => Any?.Rotation ?? 0; set => Each(value, static (card, turn) => card.Rotation = turn); }

        public float Alpha { get => Any?.Alpha ?? 1; set => Each(value, static (card, alpha) => card.Alpha = alpha); }

        public Color Tint { get => Any?.Tint ?? Color.White; set => Each(value, static (card, tint) => card.Tint = tint); }

        public bool Visible { get => Any?.Visible ?? false; set => Each(value, static (card, visible) => card.Visible = visible); }

        public string? Picture { get; set; }

        public float Value
        {
            // The card counts its way from the other end: 0.25 in the clip is 0.75 on the card.
            // Without a card this reads 1, as if it had arrived.
            get => 1 - (Any?.Value ?? 0);
            set => Each(value, static (card, way) =>
            {
                ((UiNode)card).FlyTo(PackMouth);
                card.Value = 1 - way;
            });
        }

        private IClipPart? Any => owner.m_listCard.ItemAt(index);

        private void Each<T>(T value, Action<IClipPart, T> set)
        {
            // With 8 cards, index 4 writes items 4 to 7 and index 1 only item 1. Where the list
            // has no such item, nothing is written.
            var end = index == Flights - 1 ? owner.m_listCard.ItemCount : index + 1;
            for (var i = index; i < end; i++)
                if (owner.m_listCard.ItemAt(i) is { } card) set(card, value);
        }
    }
}
