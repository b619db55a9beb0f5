using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Harbor.Pbs;
using SQLite;

namespace Tern.GameServer;

/// <summary>An account of a platform that leads to an account here.</summary>
[Table("platforms")]
public sealed class PlatformRow
{
    /// <summary>The platform's number and its account's id.</summary>
    [PrimaryKey]
    public string Id { get; set; } = "";

    [Indexed]
    public long AccountId { get; set; }

    /// <summary>A digest of the token of the first binding. Whoever knows only the id, which is no secret, gets nothing.</summary>
    public string Token { get; set; } = "";
}

/// <summary>Binds accounts to those of platforms, and finds them by these on other devices.</summary>
internal sealed class Platforms
{
    private static readonly EAccountPlatform[] Known = [EAccountPlatform.GooglePlay, EAccountPlatform.Apple];
    private readonly SQLiteConnection database;

    public Platforms(SQLiteConnection database)
    {
        this.database = database;
        database.CreateTable<PlatformRow>();
    }

    public ECode Check(long account, int platform, string exdata)
    {
        if (!Known.Contains((EAccountPlatform)platform)) return ECode.UnsupportPlatform;
        if (Read(exdata) is not { } login) return ECode.ErrorPlatformExdata;
        var bound = database.Find<PlatformRow>(Key(platform, login.Uid));
        if (bound != null && bound.Token != Digest(login)) return ECode.ErrorPlatformExdata;
        if (bound != null && bound.AccountId != account) return ECode.SwitchAccount;
        return Of(account).Any(known => known.Platform == platform) ? ECode.AlreadyBind : ECode.Succ;
    }

    /// <summary>Binds what has been checked; tells the platform account's id.</summary>
    public string Bind(long account, int platform, string exdata)
    {
        var login = Read(exdata)!;
        database.Insert(new PlatformRow { Id = Key(platform, login.Uid), AccountId = account, Token = Digest(login) });
        return login.Uid;
    }

    /// <summary>All that is bound to an account.</summary>
    public IEnumerable<PbBoundPlatform> Of(long account) =>
        from row in database.Query<PlatformRow>("select * from platforms where AccountId = ?", account)
        let id = row.Id.Split(':', 2)
        select new PbBoundPlatform { Platform = int.Parse(id[0], CultureInfo.InvariantCulture), Uid = id[1], Token = row.Token };

    /// <summary>Binds again what was bound since the copy from which the world comes back. False where it is known, or leads elsewhere by now.</summary>
    public bool Return(long account, PbBoundPlatform bound)
    {
        var id = Key(bound.Platform, bound.Uid);
        if (database.Find<PlatformRow>(id) != null || Of(account).Any(known => known.Platform == bound.Platform)) return false;
        database.Insert(new PlatformRow { Id = id, AccountId = account, Token = bound.Token });
        return true;
    }

    /// <summary>The account to which the sign-in leads; none while it leads nowhere.</summary>
    public long? Find(int platform, string exdata) =>
        Read(exdata) is { } login && database.Find<PlatformRow>(Key(platform, login.Uid)) is { } bound && bound.Token == Digest(login) ? bound.AccountId : null;

    private static string Key(int platform, string uid) => $"{platform}:{uid}";

    private static string Digest(LoginResult login) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(login.Token)));

    private static LoginResult? Read(string exdata)
    {
        try
        {
            return LoginResult.Parse(exdata) is { Code: 1, Uid.Length: > 0 } login ? login : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
