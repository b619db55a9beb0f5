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
        ("Ranking", static _ => OpenRanking()),
        ("AlbumSets", static _ => Album.OpenSets()),
        ("AlbumSet", static _ => Album.OpenSet()),
        ("AlbumVisit", static _ => Album.OpenVisit()),
        ("AlbumPack", static driver => Album.OpenPack(driver, 5)),
        ("AlbumPackSmall", static driver => Album.OpenPack(driver, 2)),
        ("AlbumPackFlight1", static driver => Album.OpenPack(driver, 5, 0.1)),
        ("AlbumPackFlight2", static driver => Album.OpenPack(driver, 5, 0.24)),
    ];

    private static void OpenWindow(GameDriver driver, UiComponent window)
    {
        OpenHall();
        driver.Shoot();
        UiRoot.Current.Add(window);
        if (window is not SUISettings settings) return;
        settings.m_sound.m_toggle.Selected = true;
        settings.m_id.Text = "ID:10482233(1)";
        settings.m_version.Text = "Ver:1.24.0";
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

    private static void OpenRanking()
    {
        var screen = SUIRanking.CreateInstance()!;
        UiRoot.Current.Add(screen);
        string[] names = ["Ada", "Tom", "Kim", "Mia", "Bo", "Lin"];
        screen.m_rows.ItemRenderer = (index, item) => Fill((SUIRankRow)item, index + 4, names[index % names.Length], 1204 - 14 * index);
        screen.m_rows.ItemCount = 300;
        Fill(screen.m_own, 86, "You", 412);
        screen.m_time.Text = "9d";
        (SUIRankPodium Place, string Name, string Team, int Points)[] best =
            [(screen.m_first, "Mia", "Tea Club", 1420), (screen.m_second, "Bo", "Night Owls", 1365), (screen.m_third, "Lin", "", 1298)];
        foreach (var (place, name, team, points) in best)
        {
            place.m_title.Text = name;
            place.m_team.Text = team;
            place.m_union.Set(team.Length == 0);
            place.m_avatar.Picture = $"icons/avatars/avatar_{1000 + points % 8}";
            place.m_points.Text = Number(points);
        }
    }

    private static void Fill(SUIRankRow row, int rank, string name, int points)
    {
        row.m_rank.Text = rank.ToString();
        row.m_title.Text = name;
        row.m_team.Text = "Night Owls";
        row.m_union.Set(rank % 3 == 0);
        row.m_avatar.Picture = $"icons/avatars/avatar_{1000 + rank % 8}";
        row.m_points.Text = Number(points);
    }

    private static string Number(int value) => value.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);
}
