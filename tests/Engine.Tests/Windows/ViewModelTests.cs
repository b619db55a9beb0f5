using CommunityToolkit.Mvvm.Messaging;
using CommunityToolkit.Mvvm.Messaging.Messages;
using Quill.UI.ViewModels;

namespace Tern.Engine.Tests;

public class ViewModelTests
{
    [Fact]
    public void Only_another_value_is_told_and_a_failing_listener_changes_nothing()
    {
        var bus = new StrongReferenceMessenger();
        var heard = new List<string>();
        var model = new Purse(bus);
        model.PropertyChanged += (_, change) => heard.Add(change.PropertyName!);
        bus.Register<PropertyChangedMessage<int>>(this, (_, message) =>
        {
            heard.Add($"{message.PropertyName} {message.OldValue}>{message.NewValue}");
            throw new InvalidOperationException("A fault of the listener.");
        });

        Assert.True(model.SetCoins(5));
        Assert.False(model.SetCoins(5));
        model.Messenger = null;
        Assert.True(model.SetCoins(6));
        Assert.Equal(["Coins", "Coins 0>5", "Coins"], heard);
        Assert.Equal(6, model.Coins);
    }

    private sealed class Purse(IMessenger messenger) : SViewModelBase(messenger)
    {
        private int coins;

        public int Coins => coins;

        public bool SetCoins(int value) => Set(ref coins, value, () => Coins, broadcast: true);
    }
}
