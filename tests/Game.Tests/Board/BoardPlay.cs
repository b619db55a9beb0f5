using System.Numerics;
using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;

namespace Tern.Tests;

/// <summary>A packed level on the screen, played by a hand.</summary>
internal sealed class BoardPlay
{
    private readonly GameDriver driver;

    private Vector2 held;

    private BoardPlay(GameDriver driver) => this.driver = driver;

    public SGame Game { get; private set; } = null!;

    public GameDriver Driver => driver;

    public static void Run(string level, Action<BoardPlay> play, int seed = 1, string? eventCard = null)
    {
        using var test = new TestHost(seed, PackedContent.Folder);
        GameDriver.Play(test.Host, driver =>
        {
            var board = new BoardPlay(driver);
            board.Open(level, eventCard);
            play(board);
            Assert.Empty(test.Log.Errors);
            SGame.Inst.Close();
        });
    }

    public static Vector2 At(SCard card) => At(card.BoxCtl!, card.SlotId);

    /// <summary>The middle of a slot on the screen.</summary>
    public static Vector2 At(SBoxCtl box, int slot) => ToScreen(box.getSlotPos(slot) + new Vector3(0, 1, 0));

    public static Vector2 ToScreen(Vector3 world)
    {
        var place = SPositionConvert.WorldToScreenPoint(world);
        return new Vector2(place.X, VirtualScreen.Height - place.Y);
    }

    public void Drag(SCard card, SBoxCtl box, int slot) => driver.Drag(At(card), At(box, slot));

    /// <summary>Takes a card along to a point and keeps it in the hand.</summary>
    public void Hold(SCard card, Vector2 to)
    {
        const int Frames = 10;
        var from = At(card);
        driver.Hand.Down(from);
        driver.Frame();
        for (var i = 1; i <= Frames; i++)
        {
            driver.Hand.Move(held = Vector2.Lerp(from, to, (float)i / Frames));
            driver.Frame();
        }
    }

    public void Release()
    {
        driver.Hand.Up(held);
        driver.Frame();
        driver.Pass(0.5);
    }

    /// <summary>How many objects of that name stand on the board.</summary>
    public int Pieces(string name) => SceneWorld.Current.Scenes.SelectMany(static scene => scene.Roots).Sum(root => Count(root, name));

    /// <summary>Three free cards of one style, and a box with room that takes them.</summary>
    public (SCard[] Cards, SBoxCtl Box) FindSet()
    {
        var open = Game.FrontBox3s.FindAll(static box => box is { Dragable: true, IsSwapable: false });
        foreach (var set in open.SelectMany(static box => box.FrontSlots).Select(static slot => slot.Card).OfType<SCard>().GroupBy(static card => card.styleId))
        {
            if (set.Count() < 3) continue;
            foreach (var box in open)
            {
                var alike = set.Count(card => card.BoxCtl == box);
                if (box.FrontSlots.Count(static slot => slot.Card == null) >= 3 - alike) return ([.. set.OrderBy(card => card.BoxCtl == box ? 0 : 1).Take(3)], box);
            }
        }
        throw new InvalidOperationException("No set can be put together at once.");
    }

    public void Save(string name) => driver.Save(Path.Combine(PackedContent.Folder, "../pictures/board", name + ".png"));

    private static int Count(SceneObject under, string name) => (under.Name == name ? 1 : 0) + under.Children.Sum(child => Count(child, name));

    private void Open(string level, string? eventCard)
    {
        driver.Run(SGameConfig.Inst.Load);
        driver.Run(SLocalization.Inst.Init);
        UiRoot.Current.Translate = static key => SLocalization.Inst.GetText(key);
        SBoardView.Open();
        var gesture = new DragGesture();
        gesture.Updated += touch =>
        {
            var taken = touch.State switch
            {
                GestureState.Began => SGame.Inst.OnBeginDrag(touch.Focus),
                GestureState.Executing => SGame.Inst.OnDrag(touch.Focus, touch.Delta),
                _ => SGame.Inst.OnEndDrag(touch.Focus),
            };
            if (!taken) touch.Reset();
        };
        Gestures.Current.Add(gesture);
        driver.Run(async () =>
        {
            var config = await SGameConfig.Inst.FindLevel(level);
            Game = SGame.Inst;
            var opened = SPlayLevel.Create(config!);
            if (eventCard != null) opened.EventCard = SGameConfig.Inst.FindCard(eventCard);
            await Game.Open(opened, false);
            await Game.Ready();
        });
        driver.Pass(0.5);
    }
}
