using System.Numerics;

namespace tern.Game;

/// <summary>One of the rooms on the screen. All are made alike, so its parts are found by the names of their places.</summary>
internal sealed class SHomeRoomView : IClipStage
{
    private const int MostAreas = 3;
    private const string Landing = "m_GoF";

    /// <summary>As long as the broom sweeps.</summary>
    private const float CleanSeconds = 1;

    /// <summary>Here the counters of the screen end.</summary>
    private const float Head = 260;

    private readonly UiComponent ui;
    private readonly UiComponent dust;
    private readonly UiController state;
    private readonly UiController placed;
    private readonly UiController effect;
    private readonly ClipPlayer clips;
    private readonly Dictionary<string, Place> places = [];

    public SHomeRoomView(UiComponent aUi)
    {
        ui = aUi;
        Stand = new SHomeRoomPlace(aUi);
        OpenButton = ui.Part<UiButton>("btnOpen");
        dust = ui.Part<UiComponent>("dust");
        (state, placed, effect) = (ui.Controller("state"), ui.Controller("pos"), ui.Controller("playEffect"));
        clips = new ClipPlayer(ui.Motion!, this, "m_playEffect");
        effect.Changed += () => clips.Play(effect.SelectedPage).Forget();
        for (var i = 1; ui.Child($"GoF{i}") is UiComponent pictures; i++) places.Add($"p{i}", new Place(ui, i, pictures));
    }

    /// <summary>Where it stands on the screen.</summary>
    public SHomeRoomPlace Stand { get; }

    /// <summary>Offers to clean a dirty room.</summary>
    public UiButton OpenButton { get; }

    /// <summary>What can be pressed of each place.</summary>
    public IEnumerable<(string Uid, UiButton Add, IReadOnlyList<UiButton> Areas)> Buttons =>
        places.Select(static place => (place.Key, (UiButton)place.Value.Add, place.Value.Areas));

    /// <summary>The story that is told at a moment: "first", "clear", "finish", or the place that has just been furnished.</summary>
    public string StoryOf(string aMoment) => ui.Child("guide" + char.ToUpperInvariant(aMoment[0]) + aMoment[1..])?.Data as string ?? "";

    public bool IsLarge(string aPosition) => places[aPosition].Pictures.Data is "big";

    /// <summary>Gives the memory of the room's pictures back.</summary>
    public void Release() => UiPictures.Release(ui);

    /// <summary>Shows the room as it is.</summary>
    /// <param name="aRoom">The room.</param>
    /// <param name="aIsBusy">Places cannot be chosen now, so they don't call.</param>
    public void Show(SHomeDecorationRoom aRoom, bool aIsBusy)
    {
        var isClean = aRoom is { Unlocked: true, Cleaned: true };
        state.Set(isClean);
        if (!Tweens.IsRunning(dust)) (dust.Visible, dust.Alpha) = (!isClean, 1);
        OpenButton.Visible = !aIsBusy;
        foreach (var (uid, place) in places)
        {
            var position = aRoom.Positions.TryGetValue(uid, out var known) ? known : null;
            place.Show(position?.FurnitureUid ?? "");
            place.Add.Visible = !aIsBusy && position is { IsOpen: true, IsEmpty: true };
            place.Add.m_isNew.Set(position is { Entered: false });
        }
    }

    /// <summary>Shows a piece in its place, whether it is the player's or not.</summary>
    public void Preview(string aPosition, string aFurniture) => places[aPosition].Show(aFurniture);

    /// <summary>A piece stands in the room, for good or tried out.</summary>
    public bool Shows(string aFurniture) => places.Values.Any(place => place.Find(aFurniture) is { IsShown: true });

    /// <summary>Moves the room up until a place can be seen whole above a panel.</summary>
    public void LiftAbove(string aPosition, float aPanel)
    {
        var pictures = places[aPosition].Pictures.Children;
        Stand.LiftAbove(pictures.Min(static piece => piece.ToScreen(Vector2.Zero).Y), pictures.Max(static piece => piece.ToScreen(piece.Size).Y), Head, aPanel);
    }

    public void Play(EHomeEffect aEffect)
    {
        effect.SelectedIndex = (int)EHomeEffect.None;
        effect.SelectedIndex = (int)aEffect;
    }

    /// <summary>Lets the dust go under the broom.</summary>
    public void Sweep()
    {
        (dust.Visible, dust.Alpha) = (true, 1);
        Tweens.Fade(dust, 0, CleanSeconds, Ease.InOutSine);
        Play(EHomeEffect.Clean);
    }

    /// <summary>Lets a piece land in its place.</summary>
    public void Land(string aFurniture, EHomeEffect aEffect)
    {
        for (var i = 0; i < placed.PageCount; i++)
            if (placed.PageName(i) == aFurniture) placed.SelectedIndex = i;
        Play(aEffect);
    }

    IClipPart? IClipStage.FindPart(string aName) =>
        aName.StartsWith(Landing, StringComparison.Ordinal) ? places.Values.Select(place => place.Find(placed.SelectedPage)).FirstOrDefault(static piece => piece != null)
        : ((IClipStage)ui).FindPart(aName);

    bool IClipStage.IsDestroyed => ui.IsDestroyed;

    private sealed class Place
    {
        private readonly UiController pages;

        public Place(UiComponent room, int number, UiComponent pictures)
        {
            Pictures = pictures;
            pages = room.Controller($"F{number}");
            Add = room.Part<SUIButtonHomeDecorationFurnitureItemOpen>($"btnF{number}");
            Areas = [.. Enumerable.Range(1, MostAreas).Select(area => $"btnP{number}F{area}").Prepend($"btnP{number}").Select(room.Child).OfType<UiButton>()];
        }

        public UiComponent Pictures { get; }

        public SUIButtonHomeDecorationFurnitureItemOpen Add { get; }

        public IReadOnlyList<UiButton> Areas { get; }

        public void Show(string furniture) => pages.SelectedIndex = Math.Max(IndexOf(furniture), 0);

        /// <summary>The picture of a piece; none when it belongs elsewhere.</summary>
        public UiNode? Find(string furniture) => IndexOf(furniture) is > 0 and var index ? Pictures.Child($"n{index}") : null;

        private int IndexOf(string furniture)
        {
            for (var i = 1; i < pages.PageCount; i++)
                if (pages.PageName(i) == furniture) return i;
            return -1;
        }
    }
}

/// <summary>The pages of a room's effects.</summary>
internal enum EHomeEffect
{
    None = 0,
    Small = 2,
    Large = 3,
    Clean = 4,
    FinishSmall = 5,
    FinishLarge = 6,
}
