using CommunityToolkit.Mvvm.ComponentModel;
using Quill.Common;
using Quill.UI;
using Quill.UI.Binding;
using Tern.Driver;
using Tern.Engine.Ui;
using Tern.Tests;

namespace Tern.Engine.Tests;

public sealed class BindingTests
{
    [Fact]
    public void Nodes_follow_their_view_model_and_tell_it_what_the_player_does()
    {
        Run(() =>
        {
            var model = new ShopModel { Coins = 5 };
            var (price, buy, sound, name) = (new UiText(), new UiButton { Name = "buy" }, new UiButton { IsToggle = true }, new UiTextInput());
            var asked = 0;
            var screen = new UiComponent();
            foreach (var part in (UiNode[])[price, buy, sound, name]) screen.Add(part);
            var set = screen.CreateBindingSet(model);
            set.Bind(price).For(text => text.Text).To(shop => $"{shop.Coins} / {shop.Goal}");
            set.Bind(buy).For(button => button.onClick).To(shop => shop.Buy);
            set.Bind(sound).For(button => button.Selected, button => button.onChanged).To(shop => shop.HasSound);
            set.Bind(name).For(input => input.Text, input => input.onChanged).To(shop => shop.Name);
            set.On(shop => shop.CloseRequest, () => asked++);
            set.Build();
            Assert.Equal(("5 / 10", true, false), (price.Text, buy.Enabled, sound.Selected));

            buy.FireClick();
            Assert.Equal(("4 / 10", 1), (price.Text, asked));
            model.Buy.IsAllowed = false;
            Assert.False(buy.Enabled);
            sound.FireClick();
            Assert.True(model.HasSound);
            model.HasSound = false;
            Assert.False(sound.Selected);
            name.TakeFocus();
            name.Type("Corner shop");
            Assert.Equal("Corner shop", model.Name);
            model.Name = "Tern";
            name.Type("!");
            Assert.Equal(("Tern!", "Tern!"), (model.Name, name.Text));

            var other = new ShopModel { Coins = 70 };
            screen.SetDataContext(other);
            model.Coins = 1;
            Assert.Equal(("70 / 10", true), (price.Text, buy.Enabled));
            screen.Destroy();
            other.Coins = 2;
            Assert.Equal("70 / 10", price.Text);
        });
    }

    [Fact]
    public void An_event_takes_what_needs_no_arguments_and_outlives_its_failures()
    {
        Run(() =>
        {
            var (button, presses) = (new UiButton(), 0);
            using var proxy = new UIToolkitEventProxy(button, button.onClick);
            proxy.SetValue((Action)(() => throw new InvalidOperationException("broken")));
            button.FireClick();
            proxy.SetValue((Action)(() => presses++));
            button.FireClick();
            Assert.Throws<ArgumentException>(() => proxy.SetValue((Action<int>)(_ => presses++)));
            proxy.SetValue(null);
            button.FireClick();
            Assert.Equal((1, true), (presses, button.Enabled));
            Assert.Throws<MissingMemberException>(() => new UIToolkitTargetProxyFactory()
                .CreateProxy(button, new BindingDescription { TargetName = "Text", UpdateTrigger = "onNothing" }));
            Assert.Null(new UIToolkitTargetProxyFactory().CreateProxy(button, new BindingDescription { TargetName = "Text" }));
        });
    }

    private static void Run(Action test)
    {
        using var host = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(host.Host, _ =>
        {
            new BindingServiceBundle(ServiceContainer.Current).Start();
            new UIToolkitBindingServiceBundle(ServiceContainer.Current).Start();
            test();
        });
    }

    private sealed class ShopModel : ObservableObject
    {
        private int coins;
        private bool hasSound;
        private string name = "";

        public ShopModel()
        {
            CloseRequest = new InteractionRequest(this);
            Buy = new UiCommand(() =>
            {
                Coins--;
                CloseRequest.Raise();
            });
        }

        public int Coins
        {
            get => coins;
            set => SetProperty(ref coins, value);
        }

        public bool HasSound
        {
            get => hasSound;
            set => SetProperty(ref hasSound, value);
        }

        public string Name
        {
            get => name;
            set => SetProperty(ref name, value);
        }

        public int Goal => 10;

        public UiCommand Buy { get; }

        public InteractionRequest CloseRequest { get; }
    }
}
