using System.Globalization;
using Tern.Driver;
using Tern.Engine.Ui;
using tern.Game;

namespace Tern.Gallery;

/// <summary>Pages of the card album with cards in them.</summary>
internal static class Album
{
    private static readonly string[] Sets = ["", "sweet", "green", "toys", "tea", "sea", "night"];
    private static readonly int[] Levels = [1, 1, 1, 2, 2, 3, 3, 4, 5];

    public static void OpenSet()
    {
        AddWall();
        var page = SUIGoChildItem.CreateInstance()!;
        UiRoot.Current.Add(page);
        const int Set = 5;
        page.m_themeIndex.SelectedIndex = Set;
        page.m_rewardCount.SelectedIndex = page.m_isCompleted.SelectedIndex = 1;
        page.m_textName.Text = NameOf(Set);
        page.m_loadIcon.Picture = IconOf(Set);
        page.m_textSet.Text = $"{Word("info.set")} {Set}/6";
        page.m_textWin.Text = Word("info.title");
        page.m_textCompleted.Text = Word("info.completed");
        page.m_btnReceive.Text = Word("info.collect");
        (page.m_loadItem1.Picture, page.m_textCount1.Text) = ("icons/icons/icon_pack2", "x1");
        (page.m_loadItem2.Picture, page.m_textCount2.Text) = ("icons/icons/icon_coin3", "x500");
        SUIGoThemeCollectInfoItem[] cells =
        [
            page.m_goItem1, page.m_goItem2, page.m_goItem3, page.m_goItem4, page.m_goItem5, page.m_goItem6, page.m_goItem7, page.m_goItem8, page.m_goItem9,
        ];
        for (var i = 0; i < cells.Length; i++)
        {
            Fill(cells[i], Set, i, i is not 5 and not 7);
            cells[i].m_isNew.Set(i is 2 or 8);
            cells[i].m_isShowCount.Set(i == 1);
            cells[i].m_textCount.Text = "+2";
        }
    }

    public static void OpenSets()
    {
        AddWall();
        for (var set = 1; set < Sets.Length; set++)
        {
            var item = SUIGoThemeCollectMainItem.CreateInstance()!;
            UiRoot.Current.Add(item);
            item.SetPosition(76 + (set - 1) % 2 * 464, 350 + (set - 1) / 2 * 462);
            item.m_textName.Text = NameOf(set);
            item.m_loadIcon.Picture = IconOf(set);
            item.m_progressValue.Value = Math.Max(0, 11 - 2 * set);
            item.m_isFinish.Set(set == 1);
        }
    }

    public static void OpenVisit()
    {
        AddWall();
        var item = SUIGoVisitInfoItem.CreateInstance()!;
        UiRoot.Current.Add(item);
        SUIGoThemeCollectVisitInfoItem[] cells = [item.m_goChild1, item.m_goChild2, item.m_goChild3, item.m_goChild4, item.m_goChild5, item.m_goChild6];
        for (var i = 0; i < cells.Length; i++)
        {
            cells[i].m_textName.Text = NameOf(i + 1);
            cells[i].m_loadIcon.Picture = IconOf(i + 1);
            cells[i].m_progressValue.Value = 8 - i;
        }
        item.m_textValue.Text = "72%";
        UiNode[] help = [SUIGoThemeCollectHelpText1.CreateInstance()!, SUIGoThemeCollectHelp2.CreateInstance()!, SUIGoThemeCollectHelp3.CreateInstance()!];
        for (var i = 0; i < help.Length; i++)
        {
            UiRoot.Current.Add(help[i]);
            help[i].SetPosition(110, 950 + 400 * i);
            ((UiText)((UiComponent)help[i]).Find($"textInfo{i + 1}")!).Text = Word($"help.info{i + 1}");
        }
    }

    public static void OpenPack(GameDriver driver, int cards, double seconds = 3)
    {
        var veil = new UiGraph { Color = new(0x46, 0x1A, 0x50), Bottom = new(0x28, 0x0E, 0x3A) };
        UiRoot.Current.Add(veil);
        veil.Fill();
        var pack = SUIGoGainPacakge.CreateInstance()!;
        UiRoot.Current.Add(pack);
        pack.m_cardType.SelectedIndex = cards == 5 ? 2 : 0;
        pack.m_textInfo.Text = string.Format(CultureInfo.InvariantCulture, Word("open.info"), cards);
        pack.m_listCard.ItemRenderer = (index, item) =>
        {
            var cell = (SUIGoThemeCollectInfoItem)item;
            Fill(cell, 1 + index, 8 - index, true);
            cell.m_isShowGain.SelectedIndex = 1;
            cell.m_isNew.Set(index is 0 or 2);
            cell.m_textCount.Text = $"{1 + index % 2}";
        };
        pack.m_listCard.ItemCount = cards;
        pack.m_open.Play();
        driver.Pass(seconds);
    }

    private static void AddWall()
    {
        var wall = new UiGraph { Color = new(0x9B, 0x62, 0xF2), Bottom = new(0x5A, 0x2F, 0xB0) };
        UiRoot.Current.Add(wall);
        wall.Fill();
    }

    private static void Fill(SUIGoThemeCollectInfoItem cell, int set, int index, bool isOwned)
    {
        cell.m_themeIndex.SelectedIndex = set;
        cell.m_starCount.SelectedIndex = Levels[index] + (isOwned ? -1 : 4);
        cell.m_loadIcon.Picture = $"album/ThemeCollect/Cards/t1/{Sets[set]}/card_worldtrip_{Sets[set]}_{index + 1:00}";
        cell.m_textName.Text = cell.m_textNameBg.Text = Word($"help.1.child.{set}.card.{Sets[set]}_{index + 1:00}");
    }

    private static string IconOf(int set) => $"album/ThemeCollect/Cards/t1/{Sets[set]}/img_avatar_{Sets[set]}";

    private static string NameOf(int set) => Word($"help.1.child.{set}");

    private static string Word(string key) => UiRoot.Current.Translate("themecollect" + key);
}
