using Tern.Driver;
using Tern.Engine.Ui;
using tern.Game;

namespace Tern.Gallery;

/// <summary>Screens as the player meets them, each in a game of its own. Who builds a screen adds a row.</summary>
internal static class Screens
{
    public static readonly (string Name, Action<GameDriver> Open)[] All =
    [
        ("Hall", static _ => OpenHall()),
        ("Settings", static driver => OpenWindow(driver, SUISettings.CreateInstance()!)),
        ("Missions", static driver => OpenWindow(driver, SUIMissions.CreateInstance()!)),
    ];

    private static void OpenWindow(GameDriver driver, UiComponent window)
    {
        OpenHall();
        driver.Shoot();
        UiRoot.Current.Add(window);
        if (window is SUISettings settings) settings.m_sound.m_toggle.Selected = true;
    }

    private static void OpenHall()
    {
        var hall = SUIHall.CreateInstance()!;
        UiRoot.Current.Add(hall);
        (SUIEventButton Button, string Tag, string Badge)[] events =
        [
            (hall.m_chest, "7/10", "!"), (hall.m_streak, "1d 3h", "x4"), (hall.m_stars, "3d 8h", ""), (hall.m_race, "05:12", "!"),
            (hall.m_daily, "18h", ""), (hall.m_tasks, "", "2"), (hall.m_pass, "12d", "!"), (hall.m_vip, "28d", ""),
            (hall.m_decorate, UiRoot.Current.Translate("homedecorationroom.title"), ""),
        ];
        foreach (var (button, tag, badge) in events)
        {
            button.m_tag_text.Text = tag;
            button.m_badge_text.Text = badge;
        }
    }
}
