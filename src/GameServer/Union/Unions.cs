using System.Globalization;
using SQLite;
using Tern.GameServer.People;

namespace Tern.GameServer;

/// <summary>All unions of a world, and who is in them: players and neighbours alike.</summary>
public sealed partial class Unions(World world)
{
    private const int Listed = 20;
    private const int LastOfNeighbourhood = 1000;

    /// <summary>Few people type the accents of a name they look for.</summary>
    private const CompareOptions Loosely = CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace;

    private SQLiteConnection Database => world.Database;

    internal static void Open(SQLiteConnection database)
    {
        database.CreateTable<UnionRow>();
        database.CreateTable<SeatRow>();
        database.CreateTable<AppealRow>();
        database.CreateTable<HelpRow>();
        if (database.ExecuteScalar<int>("select count(*) from sqlite_sequence where name = 'unions'") == 0)
            database.Execute("insert into sqlite_sequence (name, seq) values ('unions', ?)", LastOfNeighbourhood);
    }

    public IEnumerable<UnionRow> All =>
        Neighbours.Unions.Select(union => UnionRow.Of(union, world.FirstDay)).Concat(Database.Query<UnionRow>("select * from unions").Select(Grow));

    public UnionRow? Find(int id) => id > LastOfNeighbourhood
        ? Database.Find<UnionRow>(id) is { } founded ? Grow(founded) : null
        : Neighbours.Unions.FirstOrDefault(union => union.Id == id) is { } union ? UnionRow.Of(union, world.FirstDay) : null;

    /// <summary>The union of a player or neighbour.</summary>
    public UnionRow? Of(long accountId) => Neighbours.Find(accountId)?.Union is { } union ? UnionRow.Of(union, world.FirstDay)
        : Database.Find<SeatRow>(accountId) is { } seat ? Find(seat.UnionId) : null;

    public List<SeatRow> Members(UnionRow union)
    {
        var id = union.Id;
        return
        [
            .. from person in union.People?.Members ?? []
               select new SeatRow { AccountId = person.AccountId, UnionId = id, JoinedAt = world.FirstDay - person.Id * Windows.Hour },
            .. Database.Query<SeatRow>("select * from seats where UnionId = ?", id),
        ];
    }

    public bool HasRoom(UnionRow union)
    {
        var id = union.Id;
        return (union.People?.Members.Count ?? 0) + Database.ExecuteScalar<int>("select count(*) from seats where UnionId = ?", id) < union.Size;
    }

    /// <summary>What somebody who looks for a union is offered: each day in another order.</summary>
    internal List<UnionRow> Offer(long accountId, int level, long now) =>
        [.. All.Where(union => union.RequireLv <= level).OrderBy(union => new Dice(accountId, now / Windows.Day, union.Id).Roll()).Where(HasRoom).Take(Listed)];

    internal List<UnionRow> Search(string name) =>
        [.. All.Where(union => CultureInfo.InvariantCulture.CompareInfo.IndexOf(union.ShownName, name, Loosely) >= 0).OrderBy(static union => union.ShownName.Length).Take(Listed)];

    internal bool IsTaken(string name) => All.Any(union => union.Name.Equals(name, StringComparison.InvariantCultureIgnoreCase));

    internal UnionRow Found(long accountId, string name, int badge, int requireLv, long now)
    {
        var union = new UnionRow
        {
            Name = name,
            Badge = badge,
            RequireLv = InRange(requireLv),
            CreatedAt = now,
            CreatedBy = accountId,
            Leader = accountId,
            GrownUntil = now,
        };
        Database.Insert(union);
        Join(accountId, union, now);
        return union;
    }

    internal UnionRow Change(UnionRow union, int badge, int requireLv)
    {
        (union.Badge, union.RequireLv) = (badge, InRange(requireLv));
        Database.Update(union);
        return union;
    }

    /// <summary>A request for lives comes along, or everybody could make a new one by changing the union.</summary>
    internal void Join(long accountId, UnionRow union, long now)
    {
        Database.Insert(new SeatRow { AccountId = accountId, UnionId = union.Id, JoinedAt = now });
        Database.Execute("update appeals set UnionId = ?, ArrivedUntil = ? where Asker = ?", union.Id, now, accountId);
    }

    /// <summary>The account is gone for good.</summary>
    internal void Forget(long accountId)
    {
        Leave(accountId);
        Database.Delete<AppealRow>(accountId);
    }

    /// <summary>Takes somebody out of their union. A leader who goes for good is followed by the player who has been there longest.</summary>
    internal void Leave(long accountId)
    {
        var union = Of(accountId);
        Database.Delete<SeatRow>(accountId);
        Database.Execute("update appeals set UnionId = 0 where Asker = ?", accountId);
        if (union?.Leader != accountId) return;
        if (Members(union).Where(static seat => Neighbours.Find(seat.AccountId) == null).MinBy(static seat => seat.JoinedAt) is not { } heir)
        {
            Close(union);
            return;
        }
        union.Leader = heir.AccountId;
        Database.Update(union);
    }

    internal void Close(UnionRow union)
    {
        Database.Execute("delete from seats where UnionId = ?", union.Id);
        Database.Execute("update appeals set UnionId = 0 where UnionId = ?", union.Id);
        Database.Delete(union);
    }

    private static int InRange(int requireLv) => Math.Clamp(requireLv, SUnion.LeastRequireLv, SUnion.MostRequireLv);

    /// <summary>Lets those neighbours in who have found a founded union by now. Who was removed does not come again.</summary>
    private UnionRow Grow(UnionRow union)
    {
        var (now, since) = (world.Now, union.GrownUntil);
        // Each look at the unions asks all of them.
        if (!UnionLife.HasJoiner(union.CreatedAt, since, now)) return union;
        foreach (var (at, person) in UnionLife.Joiners(union.Id, union.CreatedAt).Where(joiner => joiner.At > since && joiner.At <= now))
            if (Database.Find<SeatRow>(person.AccountId) == null && person.Level(world.FirstDay, now) >= union.RequireLv && HasRoom(union))
                Join(person.AccountId, union, at);
        union.GrownUntil = now;
        Database.Update(union);
        return union;
    }
}
