namespace tern.Game;

/// <summary>The lives that union members have sent, oldest first, each with its button. Page and window share it.</summary>
internal sealed class SFreeLifeList
{
    private readonly UiList list;
    private readonly Action changed;
    private string[] keys = [];

    /// <param name="aList">Its items are Screens/LifeItem.</param>
    /// <param name="aChanged">The list stands anew.</param>
    public SFreeLifeList(UiList aList, Action aChanged)
    {
        (list, changed) = (aList, aChanged);
        list.ItemRenderer = (index, item) => Fill((SUILifeItem)item, keys[index]);
    }

    public int Count => keys.Length;

    private static SPlayer Player => SPlayer.Inst;

    /// <summary>Who has left their union finds its lives again in the next one.</summary>
    private static int Waiting => Player.Union == null ? 0 : Player.FreeLife;

    /// <summary>Once a second, for lives that arrive meanwhile.</summary>
    public void Follow()
    {
        if (keys.Length != Waiting) Refresh();
    }

    public void Refresh()
    {
        keys = [.. Player.FreeLifes.OrderBy(static life => life.Value.At).Select(static life => life.Key).Take(Waiting)];
        list.ItemCount = keys.Length;
        changed();
    }

    private void Fill(SUILifeItem item, string key)
    {
        item.m_textName.Text = Player.FreeLifes[key]?.Name ?? "";
        item.m_buttonUse.Command = new UiCommand(() => OnButtonUse(key));
    }

    private void OnButtonUse(string key)
    {
        var flow = SViewCtl.Inst;
        if (Player.Life >= Player.TotalLifeMax) flow.addTip(SLocalization.Inst.GetText("lifesupplement.max"));
        else if (flow.ClaimFreeLife(key)) flow.PlayGainEffect([new SRewardLife(1)]);
        Refresh();
    }
}
