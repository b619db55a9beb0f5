using Quill.Common;
using tern.Game;

namespace Tern.Economy;

/// <summary>What a player can have more or less of.</summary>
internal enum EStock
{
    Coins,
    Boosters,
    Lives,
    Tickets,
    FurniturePoints,
    Cards,
}

/// <summary>What came in and went out in a life, by what the player was doing, and the day on which each goal was reached.</summary>
internal sealed class Diary
{
    private readonly Dictionary<(string Doing, EStock Of), (int In, int Out)> changes = [];
    private readonly Dictionary<Goal, int> reached = [];
    private readonly Dictionary<int, (long EndAt, bool IsWhole)> passes = [];
    private string doing = "";
    private int[] last = Look();
    private long endedAt;

    /// <summary>Levels won by the end of each day.</summary>
    public List<int> Won { get; } = [];

    /// <summary>For each shop pass that is over, whether its last step was reached.</summary>
    public IEnumerable<bool> Passes => passes.Values.Where(pass => pass.EndAt <= endedAt).Select(static pass => pass.IsWhole);

    /// <summary>Cents.</summary>
    public long Paid { get; private set; }

    /// <summary>Does it under its name. What is done within it under another one counts there alone.</summary>
    public void Note(string what, Action act)
    {
        var outer = doing;
        Turn(what);
        act();
        Turn(outer);
    }

    /// <summary>Looks which goals have been reached today.</summary>
    public void EndDay()
    {
        Won.Add(SPlayer.Inst.WinLv);
        Paid = SPlayer.Inst.PaymentAmount;
        endedAt = STime.ServerNowAt();
        if (SPassEvent.Inst.Instance is { } pass) passes[pass.InstanceId] = (pass.EndAt, pass.Score >= pass.CompleteScore);
        foreach (var goal in Goal.All)
            if (!reached.ContainsKey(goal) && goal.IsReached()) reached[goal] = Won.Count;
    }

    /// <param name="of">Of what.</param>
    /// <param name="doings">By what; by anything where none is named.</param>
    public int In(EStock of, params string[] doings) => Changes(of, doings).Sum(static change => change.In);

    public int Out(EStock of, params string[] doings) => Changes(of, doings).Sum(static change => change.Out);

    /// <summary>None when the life was too short for it.</summary>
    public int? DayOf(Goal goal) => reached.TryGetValue(goal, out var day) ? day : null;

    private static int[] Look()
    {
        var player = SPlayer.Inst;
        var cards = SThemeCollectSystem.Inst.Cards.Values.Sum(static card => card.Count);
        return [player.Coins, player.Items.Values.Sum(), player.Life, player.Tickets, player.FurniturePoints, cards];
    }

    private void Turn(string to)
    {
        var now = Look();
        for (var i = 0; i < now.Length; i++)
        {
            var (key, more) = ((doing, (EStock)i), now[i] - last[i]);
            var (came, went) = changes.GetValueOrDefault(key);
            changes[key] = (came + Math.Max(more, 0), went + Math.Max(-more, 0));
        }
        (doing, last) = (to, now);
    }

    private IEnumerable<(int In, int Out)> Changes(EStock of, string[] doings) =>
        changes.Where(change => change.Key.Of == of && (doings.Length == 0 || doings.Contains(change.Key.Doing))).Select(static change => change.Value);
}
