using tern.Game;
using Tern.Driver;
using Tern.Engine.Ui;

namespace Tern.Gallery;

/// <summary>What a newcomer sees before the first level.</summary>
internal static class Starts
{
    public static void Open(GameDriver driver)
    {
        SLauncherCtl.Open();
        driver.WaitFor(static () => UiRoot.Current.PressPoint("btn_accept") != null, "the question for consent");
    }

    /// <summary>Half of the way, which is over too soon to be seen.</summary>
    public static void Load(GameDriver driver)
    {
        var panels = Without(driver);
        panels.m_LoadingGo.Visible = true;
        panels.ShowProgress(0.5f);
    }

    public static void Fail(GameDriver driver) => Without(driver).m_FailedGo.Visible = true;

    private static SUILauncher Without(GameDriver driver)
    {
        Open(driver);
        var question = UiRoot.Current.Find("AcceptGo")!;
        question.Visible = false;
        return (SUILauncher)question.Parent!;
    }
}
