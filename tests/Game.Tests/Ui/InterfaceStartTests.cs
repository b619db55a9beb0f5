using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine.Ui;

namespace Tern.Tests;

public sealed class InterfaceStartTests
{
    [Fact]
    public void Every_layout_builds_as_its_class_after_the_start()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, driver =>
        {
            driver.Run(SUICtl.Inst.Init);
            Assert.True(SUICtl.Inst.Initialized);
            Assert.Empty(SUICtl.Inst.MissingPackages);
            Assert.All(UiPackages.Current.Names, static name =>
            {
                var component = UiPackages.Current.Create(name);
                Assert.Equal("SUI" + name[(name.IndexOf('/') + 1)..], component.GetType().Name);
                component.Destroy();
            });
            // A restarted launcher asks again.
            driver.Run(SUICtl.Inst.Init);
            driver.Run(async () => Assert.True(await SUIPackages.Inst.LoadPackage("Base")));
        });
    }

    [Fact]
    public void A_missing_package_is_told_and_does_not_hold_up_the_start()
    {
        using var test = new TestHost();
        GameDriver.Play(test.Host, driver =>
        {
            driver.Run(SUICtl.Inst.Init);
            Assert.True(SUICtl.Inst.Initialized);
            Assert.Equal(["Base", "Components", "HomeDecoration", "Screens"], SUICtl.Inst.MissingPackages);
            Assert.Null(SUICloseButton.CreateInstance());
        });
    }
}
