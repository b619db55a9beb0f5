using Quill.Common;
using Quill.UI;
using Tern.Engine.Ui;

namespace Tern.Engine.Tests;

public class BehaviourTests : WindowTest
{
    private readonly ScriptedInput hand = new();

    public BehaviourTests() => Gestures.Current.Source = hand;

    [Fact]
    public void A_popup_goes_at_a_press_outside_and_its_button_toggles_it()
    {
        var popup = Place(new UiComponent { Opaque = true });
        var tip = new PopupTip(popup);
        hand.Tap(new(150, 150));
        Pass(1);
        Assert.True(popup.Visible);
        hand.Tap(new(50, 50));
        Pass(1);
        Assert.False(popup.Visible);
        // The same press now reaches the button beside it.
        tip.TogglePopup();
        Assert.False(popup.Visible);
        hand.Tap(new(50, 50));
        Pass(1);
        tip.TogglePopup();
        Assert.True(popup.Visible);
    }

    [Fact]
    public void A_second_message_rises_from_the_start()
    {
        var node = Place(new UiComponent());
        node.Add(new UiText { Name = "textTip" });
        var tip = new STipView(node);
        tip.SetTip("One");
        Pass(6);
        tip.SetTip("Two");
        Pass(6);
        Assert.True(node.Visible);
        Assert.InRange(tip.textTip.Alpha, 0.8f, 1);
        Pass(4);
        Assert.False(node.Visible);
        Assert.Equal(-200, ((IClipPart)node).Y);
    }

    [Theory]
    [InlineData("https://example.org/help", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("help.exe", false)]
    public void Only_web_pages_are_opened(string address, bool opens)
    {
        Uri? opened = null;
        SBrowser.Current.Opener = page => opened = page;
        Assert.Equal(opens, Run(() => SBrowser.Current.Open(address)));
        Assert.Equal(opens, opened != null);
    }

    [Fact]
    public void A_gesture_on_a_node_begins_only_there_and_ends_with_the_node()
    {
        var room = Place(new UiComponent { Opaque = true });
        var pinch = new PinchGesture().On(room);
        pinch.Updated += _ => Notes.Add($"{pinch.State}");
        hand.Wheel(1, new(150, 150));
        hand.Wheel(1, new(500, 500));
        Pass(1);
        Assert.Equal(["Began", "Executing", "Ended"], Notes);
        hand.Down(new(110, 110));
        hand.Down(new(150, 150), finger: 1);
        Pass(1);
        Assert.Equal(4, Notes.Count);
        room.Destroy();
        hand.Move(new(190, 190), finger: 1);
        Pass(1);
        Assert.Equal(4, Notes.Count);
    }

    private static T Place<T>(T node) where T : UiNode
    {
        node.SetPosition(100, 100);
        node.SetSize(100, 100);
        UiRoot.Current.Add(node);
        return node;
    }
}
