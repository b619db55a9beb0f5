/*
 * Deals one level without starting it and puts around it all that SAnimationEditorCtl plays with:
 * a cannon, a curve with its star, and a template for boxes. Open waits twice, for the level and
 * for the deal, and gives up after either wait if the stage has been destroyed meanwhile. The
 * curve's first and last points become the start and end of each shot.
 */
using System.Numerics;
using Quill.Game;

namespace Tern.Playground;

/// <summary>A dealt level with a cannon that follows a flying star, for <see cref="SAnimationEditorCtl"/>.</summary>
internal static class BoardScene
{
    private const string Level = "1001";
    private const string Box = "box";
    private static readonly Vector2 LeftCorner = new(216, 2032);

    public static async Task Open(Stage stage)
    {
        stage.ShowsLog = false;
        var level = await SGameConfig.Inst.FindLevel(Level);
        if (stage.IsDestroyed) return;
        // Stands on the stage before the game opens, so that a scene closed during that wait still
        // closes the game.
        stage.Add(new LevelEnd());
        // Dealt, but never begun: no clock runs and no hand moves anything.
        await SGame.Inst.Open(SPlayLevel.Create(level!), false);
        if (stage.IsDestroyed) return;
        // OfType drops empty entries and other kinds of cards. At least one card must remain for
        // the robots; with just one, both go to it.
        var cards = SGame.Inst.FrontCards.Select(static id => SGame.Inst.Cards[id].CardCtl).OfType<SCardCtl>().ToArray();
        SResourceMgr.Inst.AddTemplate(new GoTemplate(Box, static made =>
        {
            // AddBox passes only a default position, so the place is drawn here.
            var dice = SHost.Current.EffectRandom;
            made.WorldPosition = BoardSpace.ToBoard(new Vector2(dice.Next(200, 900), dice.Next(300, 1800)));
            made.Add(new SpriteRenderer { Picture = Assets.Current.Picture("places/chest_1"), Role = BoardRole.Effect });
        }));
        var cannon = SCannonCtl.Create(SBoardView.Current);
        cannon.Object.Position = BoardSpace.ToBoard(LeftCorner);
        var curve = stage.Add(new CurveScene(stage));
        stage.Add(new SAnimationEditorCtl(stage)
        {
            FireStart = curve.Points[0],
            FireEnd = curve.Points[^1],
            CallCard = cards[0],
            CallCard1 = cards[^1],
            CannonCtl = cannon,
            CannonTarget = curve.Star,
            Box = Box,
        });
    }

    private sealed class LevelEnd : SceneComponent
    {
        protected override void OnDestroy() => SGame.Inst.Close();
    }
}
