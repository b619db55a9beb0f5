/*
 * Passes name and avatar changes on to SAccountActions, and gets the settings and user info views
 * from their UI holders.
 */
namespace tern.Game;

// What the player changes about themselves.
public sealed partial class SViewCtl
{
    public SSettingView SettingView => uiSetting.View<SSettingView>();
    public SUserInfoView UserInfoView => uiUserInfo.View<SUserInfoView>();

    public Task<bool> SetName(string aName) => SAccountActions.SetName(aName);

    public Task<bool> SetAvatar(string aAvatar) => SAccountActions.SetAvatar(aAvatar);
}
