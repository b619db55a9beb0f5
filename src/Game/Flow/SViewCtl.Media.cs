using Microsoft.Xna.Framework.Graphics;

namespace tern.Game;

// Loaded pictures and layouts, and what else every screen needs now and then.
public sealed partial class SViewCtl
{
    /// <summary>A picture by its path. Its pixels come as soon as it is drawn.</summary>
    public static Picture LoadImage(string aPath) => Assets.Current.Picture(aPath);

    public static Picture LoadImage(SReward aReward) => LoadImage(GetImagePath(aReward));

    /// <summary>Large pictures lie in atlases like all others, or have one of their own.</summary>
    public static Picture LoadTexture2D(string aPath) => LoadImage(aPath);

    /// <summary>A new component of a layout, by "Package/Name"; none where there is no such layout.</summary>
    public static UiComponent? LoadObjectTemplate(string aPath)
    {
        var made = UiPackages.Current.TryCreate(aPath);
        if (made == null) logger.Debug($"{nameof(LoadObjectTemplate)} Err:{aPath}");
        return made;
    }

    /// <summary>The picture of a reward; empty when it has none.</summary>
    public static string GetImagePath(SReward aReward) => SCache.Inst.GetRewardIconPath(aReward);

    /// <summary>Whether a typed name holds no bad word.</summary>
    public static bool InputStrIsOK(string aStr) => SIllegalWordDetection.Verify(aStr);

    /// <summary>Before an item of the level acts.</summary>
    public static void GameItemBeforeUseHook() => SEffSound.Inst.Play(EEffSoundId.GameItemUse);

    /// <summary>Makes room for a picture of the board, once; false where nothing is drawn.</summary>
    public bool InitBackground() => snapshot.Init();

    /// <summary>The board as it is now, blurred, without the screens over it. The next call draws over the picture of this one.</summary>
    public Texture2D? makeBackgruond() => snapshot.Take();
}
