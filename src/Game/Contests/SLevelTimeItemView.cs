namespace tern.Game;

/// <summary>A floor of the tower.</summary>
public sealed class SLevelTimeItemView
{
    public const float Height = 300;

    private const int Steps = 4;
    private const string OpenClip = "Open";
    private const string Lit = "places/tower_step", Unlit = "places/tower_step_off";

    private readonly UiImage[] steps;
    private int lit = -1;

    /// <param name="aIndex">Counted from the ground.</param>
    /// <param name="aCount">All floors.</param>
    /// <param name="aShow">Tells what lies in the chest.</param>
    /// <param name="aClaim">Takes it.</param>
    public SLevelTimeItemView(int aIndex, int aCount, Action<SLevelTimeItemView> aShow, Func<SLevelTimeItemView, Task> aClaim)
    {
        Index = aIndex;
        steps = [UI.m_step1, UI.m_step2, UI.m_step3, UI.m_step4];
        UI.m_kind.SelectedPage = aIndex == aCount - 1 ? SUILevelTimeItem.kind_gold : aIndex < aCount / 3 ? SUILevelTimeItem.kind_wood : SUILevelTimeItem.kind_blue;
        UI.m_buttonInfo.Command = new UiCommand(() => aShow(this));
        UI.m_buttonCliam.Command = new UiCommand(() => aClaim(this));
    }

    public SUILevelTimeItem UI { get; } = SUILevelTimeItem.CreateInstance()!;

    public int Index { get; }

    private ClipPlayer Chest => UI.ClipSet!["animator"];

    /// <summary>Shows the floor to somebody who stands that many floors high.</summary>
    /// <param name="aNode">None while there is no tower to climb.</param>
    /// <param name="aHeight">In floors, with a part of the next one.</param>
    public void SetData(SLevelTimeNodeConfig aConfig, SLevelTimeEventInstanceNode? aNode, float aHeight)
    {
        UI.m_value.Text = $"{aConfig.Value}";
        // A chest that was taken here may be full again.
        if (Chest.State == OpenClip)
        {
            Chest.Play(OpenClip).Forget();
            Chest.Stop();
        }
        Follow(aNode, aHeight);
    }

    /// <summary>The player passes by: steps light up, and a reached chest can be opened.</summary>
    public void Follow(SLevelTimeEventInstanceNode? aNode, float aHeight)
    {
        var now = Math.Clamp((int)((aHeight - Index) * Steps + 0.01f), 0, Steps);
        UI.m_buttonCliam.Visible = true;
        UI.m_state.SelectedPage = aNode?.Received == true ? SUILevelTimeItem.state_claimed : aNode != null && now == Steps ? SUILevelTimeItem.state_reached : SUILevelTimeItem.state_below;
        if (now == lit) return;
        lit = now;
        for (var i = 0; i < Steps; i++) steps[i].Picture = i < now ? Lit : Unlit;
    }

    /// <summary>Its gift is taken.</summary>
    public void Open()
    {
        UI.m_buttonCliam.Visible = false;
        Chest.Play(OpenClip).Forget();
    }

    public void PlayReached() => UI.ClipSet!.Play("goLvEffect").Forget();
}
