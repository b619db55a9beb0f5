namespace tern.Game;

/// <summary>The player's name and portrait, and how to change them.</summary>
public sealed class SUserInfoView : SScreen<SUIUserInfo>
{
    private readonly List<SAvatarConfig> avatars = [];

    private static SPlayer Player => SPlayer.Inst;

    public void ChangeHead() => SViewCtl.LoadHeadImageByUid(UI.m_imageHead, Player.Avatar);

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.m_buttonChange.Command = new UiCommand(OnChange) { MustBeRead = true };
        UI.m_goHeadItemView.ItemRenderer = Render;
    }

    protected internal override void OnShow()
    {
        UI.m_inputName.Text = SPlayerName.ToSelf(Player.Name);
        avatars.Clear();
        avatars.AddRange(SGameConfig.Inst.Avatars.Values);
        InitHeadView();
        UI.m_show.Play().Forget();
    }

    private void InitHeadView()
    {
        ChangeHead();
        UI.m_goHeadItemView.ItemCount = avatars.Count;
        var price = Player.RenamePrice;
        UI.m_goFree.Visible = price == 0;
        UI.m_goChange.Visible = price > 0;
        UI.m_textChangeCoin.Text = $"{price}";
        // Nobody pays by a key.
        UI.m_buttonChange.HearsEnter = price == 0;
    }

    private void Render(int index, UiNode cell)
    {
        var (item, avatar) = ((SUIUserInfoItem)cell, avatars[index]);
        var uid = SGameConfig.AvatarId2Uid(avatar.id);
        SViewCtl.LoadHeadImageById(item.m_icon, avatar.id);
        item.m_state.SelectedPage = !Player.IsAvatarLock(avatar.id) ? SUIUserInfoItem.state_locked : uid == Player.Avatar ? SUIUserInfoItem.state_chosen : SUIUserInfoItem.state_free;
        item.Command = new UiCommand(() => Choose(uid));
        item.Enabled = Player.IsAvatarLock(avatar.id);
    }

    private void Choose(string uid)
    {
        if (Player.Avatar == uid) return;
        // The player has it at once; who it is shown to reads it there.
        SViewCtl.Inst.SetAvatar(uid).Forget();
        InitHeadView();
    }

    private async Task OnChange()
    {
        if (Player.Coins < Player.RenamePrice)
        {
            SViewCtl.Inst.uiShopShow.Show();
            return;
        }
        if (SAccountActions.Read(UI.m_inputName.Text) is { } name && await SViewCtl.Inst.SetName(name)) UI.m_inputName.Text = Player.Name;
        InitHeadView();
    }
}
