using Quill.Common;
using tern.Game;
using Tern.Tests;

namespace Tern.GameServer.Tests;

/// <summary>A player in the shop of a real server, with a store whose answers the test chooses.</summary>
public sealed class ShopGame : IDisposable
{
    private readonly TimeSpan later;

    /// <param name="copy">Goes on where another one was cut off.</param>
    /// <param name="later">By how much its clock runs ahead of where they all begin.</param>
    /// <param name="shared">The world is one for several games.</param>
    public ShopGame(string? copy = null, TimeSpan later = default, bool shared = false)
    {
        this.later = later;
        Game = new OnlineGame(copy == null ? static player => (player.WinLv, player.Coins) = (20, 100) : null, OpenStore, copy, shared);
    }

    public OnlineGame Game { get; }

    /// <summary>What the player does at the store; none answers at all.</summary>
    public Func<EStoreAnswer?> Answer { get; set; } = static () => EStoreAnswer.Paid;

    /// <summary>Called before and after all that leaves a trace outside of the game's memory.</summary>
    public Action? Step { get; set; }

    /// <summary>What the store still holds for the player.</summary>
    public static string Held => SGlobalStorage.Inst.LoadString("store.json") ?? "[]";

    public static SPurchaseFlow Shop => SPurchaseFlow.Inst;

    /// <summary>All that can be bought, by the names that orders have.</summary>
    public static Task<bool> Buy(string what) => what switch
    {
        "noAdEvent" => Shop.ActivateNoAdEvent(),
        "vipPassEvent" => Shop.ActivateVipPassEvent(),
        "passEvent" => Shop.PassEventPremium(),
        _ => Shop.PurchaseGoods(SPurchaseMgr.Inst.GetPurchase(what)!, false),
    };

    /// <summary>Buys while the queue is sent, as it is in the game.</summary>
    public bool Run(Func<Task<bool>> purchase)
    {
        Game.Test.Run(static () => STask.WaitUntil(static () => SIapMgr.Inst.IsInitialized));
        var ticks = Tick();
        var done = Game.Test.Run(purchase);
        ticks.Cancel();
        return done;
    }

    /// <summary>Lets the game run for some seconds.</summary>
    public void Pass(double seconds) => Run(async () =>
    {
        await STask.Delay((int)(seconds * 1000));
        return true;
    });

    public void Dispose() => Game.Dispose();

    private CancellationTokenSource Tick()
    {
        var end = new CancellationTokenSource();
        Run().Forget();
        return end;

        async Task Run()
        {
            while (!end.IsCancellationRequested)
            {
                await SCommandService.Inst.Tick();
                await STask.DelayFrame(1);
            }
        }
    }

    private void OpenStore(OnlineGame game)
    {
        game.Test.Clock.Shift(later);
        game.Road = line => new Steps(this, line);
        SPartners.Current.Store = new Till(this, new SLocalStore
        {
            Ask = _ => Answer() is { } answer ? Task.FromResult(answer) : new TaskCompletionSource<EStoreAnswer>().Task,
        });
    }

    /// <summary>Tells of each step at the store.</summary>
    private sealed class Till(ShopGame game, IStore store) : IStore
    {
        public void Init(IReadOnlyList<string> aSkus, IStoreListener aListener) => store.Init(aSkus, aListener);

        public void Offer(IReadOnlyList<string> aSkus) => store.Offer(aSkus);

        public void Close() => store.Close();

        public StoreProduct? Find(string aSku, string aOwner) => store.Find(aSku, aOwner);

        public void Buy(string aSku, string aOwner, string aOrderUid) => Do(() => store.Buy(aSku, aOwner, aOrderUid));

        public void Confirm(string aSku, string aOwner) => Do(() => store.Confirm(aSku, aOwner));

        private void Do(Action step)
        {
            game.Step?.Invoke();
            step();
            game.Step?.Invoke();
        }
    }

    /// <summary>Tells of each request and its reply.</summary>
    private sealed class Steps(ShopGame game, HttpMessageHandler line) : DelegatingHandler(line)
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            game.Step?.Invoke();
            var reply = await base.SendAsync(request, cancellationToken);
            game.Step?.Invoke();
            return reply;
        }
    }
}
