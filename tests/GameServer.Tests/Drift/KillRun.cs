using tern.Game;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>
/// A player who does everything is killed again and again, at any moment. The disks are copied as they are just then, and the
/// player goes on with the copy. The game that was not killed tells what there should be: no step less than what they had
/// seen, nothing twice, and goods for each receipt.
/// </summary>
public static class KillRun
{
    private const int MostPlays = 6;
    private const int MostSteps = 30;

    /// <summary>Tells what was lost or came twice; empty when nothing ever did.</summary>
    /// <param name="seed">The same seed brings the same life.</param>
    /// <param name="kills">How often the player is killed.</param>
    /// <param name="done">Hears how often it has happened.</param>
    public static string Play(int seed, int kills, Action<int>? done = null)
    {
        var random = new Random(seed);
        var receipts = new Dictionary<string, int>();
        var game = Open(random, receipts, new Cut());
        try
        {
            for (var kill = 1; kill <= kills; kill++)
            {
                var plays = new List<string>();
                for (var left = random.Next(MostPlays); left > 0; left--) plays.Add(DriftRun.PlayOne(game, random));
                DriftRun.Settle(game);
                var killing = new Killing(game, random.Next(MostSteps), receipts);
                if (random.Next(4) == 0) game.Line.Next(random.Next(2) == 0 ? TestLine.LostReply : TestLine.NoServer, times: random.Next(1, 4));
                plays.Add(DriftRun.PlayOne(game, random));
                game.Pass(random.Next(4));
                var cut = killing.End();
                DriftRun.Settle(game);
                var undisturbed = OnlineGame.Look();
                game.Dispose();

                receipts = killing.Receipts;
                game = Open(random, receipts, cut);
                DriftRun.Settle(game);
                var held = OnlineGame.Look();
                var paid = receipts.Values.Sum();
                var problem = killing.Seen.Append(undisturbed).Select(state => OnlineGame.Differ(held, state, DriftRun.OfTheMoment)).MinBy(static difference => difference.Length)!;
                if (problem.Length == 0) problem = game.Compare(DriftRun.OfTheMoment);
                if (problem.Length == 0 && SPlayer.Inst.PaymentAmount != paid) problem = $"{SPlayer.Inst.PaymentAmount} cents were counted, the receipts say {paid}";
                if (problem.Length > 0) return $"seed {seed}, kill {kill}: {problem}\nafter {string.Join(", ", plays)}";
                done?.Invoke(kill);
            }
        }
        finally
        {
            game.Dispose();
        }
        return "";
    }

    private static OnlineGame Open(Random random, Dictionary<string, int> receipts, Cut cut) => new(
        cut.Folder == null ? static player => (player.Lv, player.WinLv, player.Coins) = (60, 59, 3000) : null, game =>
        {
            game.Test.Clock.Shift(cut.At);
            ShopPlays.OpenStore(random);
            SPartners.Current.Store = new Till(SPartners.Current.Store!, receipts);
        }, cut.Folder);

    /// <summary>Where a life was cut off.</summary>
    /// <param name="Folder">What lay on the disks; none before the first life.</param>
    /// <param name="At">The time by then, from where they all begin.</param>
    private sealed record Cut(string? Folder = null, TimeSpan At = default);

    /// <summary>Waits for the moment, and remembers what the player had by then.</summary>
    private sealed class Killing
    {
        private readonly OnlineGame game;
        private readonly Dictionary<string, int> receipts;
        private readonly List<PbGameData> steps = [];
        private int left;
        private Cut? cut;

        public Killing(OnlineGame game, int after, Dictionary<string, int> receipts)
        {
            (this.game, this.receipts, left) = (game, receipts, after);
            (Receipts, Seen) = (receipts, []);
            steps.Add(OnlineGame.State());
            game.OnDisk = Step;
        }

        /// <summary>Payments that the store had taken by then.</summary>
        public Dictionary<string, int> Receipts { get; private set; }

        /// <summary>What had been kept by then, or was just being kept.</summary>
        public IReadOnlyList<PbGameData> Seen { get; private set; }

        public Cut End()
        {
            if (cut == null) Kill();
            game.OnDisk = null;
            return cut!;
        }

        private void Step(string statement)
        {
            if (cut != null) return;
            // A game that is just starting has read nobody yet.
            var isThere = SPlayer.Exist() && SPlayer.Inst.AccountId > 0;
            if (isThere && statement.EndsWith("commit", StringComparison.OrdinalIgnoreCase)) steps.Add(OnlineGame.State());
            if (left-- == 0) Kill();
        }

        private void Kill()
        {
            cut = new Cut(game.Copy(), game.Test.Clock.GetUtcNow() - TestHost.Start);
            (Receipts, Seen) = (new(receipts), [.. steps.TakeLast(2)]);
        }
    }

    /// <summary>Notes what the store has taken.</summary>
    private sealed class Till(IStore store, Dictionary<string, int> receipts) : IStore, IStoreListener
    {
        private IStoreListener? listener;

        public void Init(IReadOnlyList<string> aSkus, IStoreListener aListener)
        {
            listener = aListener;
            store.Init(aSkus, this);
        }

        public void Offer(IReadOnlyList<string> aSkus) => store.Offer(aSkus);

        public void Close() => store.Close();

        public StoreProduct? Find(string aSku, string aOwner) => store.Find(aSku, aOwner);

        public void Buy(string aSku, string aOwner, string aOrderUid) => store.Buy(aSku, aOwner, aOrderUid);

        public void Confirm(string aSku, string aOwner) => store.Confirm(aSku, aOwner);

        public void OnInitialized() => listener!.OnInitialized();

        public void OnInitializeFailed(string aReason, string aMessage) => listener!.OnInitializeFailed(aReason, aMessage);

        public void OnDeferred(StorePurchase aPurchase) => listener!.OnDeferred(aPurchase);

        public void OnFailed(StorePurchase aPurchase, string aReason, string aMessage) => listener!.OnFailed(aPurchase, aReason, aMessage);

        public void OnPaid(StorePurchase aPurchase)
        {
            receipts[aPurchase.TransactionId] = SGameConfig.Inst.FindPurchaseWithSku(aPurchase.Sku)!.Price;
            listener!.OnPaid(aPurchase);
        }
    }
}
