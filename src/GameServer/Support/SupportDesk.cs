using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Web;

namespace Tern.GameServer;

/// <summary>How the games at this server sign what they write to the help desk.</summary>
public sealed record SupportSettings(string AppId, string AppSecret, string Prefix);

/// <summary>
/// The help desk: keeps each device's conversation and answers at once with a kind word, so that nobody writes into the void.
/// Its own words go out as the names of texts, which the game says in the player's language.
/// </summary>
internal sealed class SupportDesk : IServerFeature
{
    private const string Path = "/user/";
    private const string SignKey = "sign";
    private const int MostLetters = 2000, MostInADay = 100;
    private const int LargestPage = 100;
    private const int Refused = 1;

    public void Open(World world)
    {
        world.Database.CreateTable<SupportClientRow>();
        world.Database.CreateTable<SupportMessageRow>();
    }

    public void Leave(ServerCall call)
    {
        var (database, user) = (call.World.Database, call.Player.Uid);
        database.Execute("delete from supportMessages where Client in (select Uid from supportClients where User = ?)", user);
        database.Execute("delete from supportClients where User = ?", user);
    }

    public ServerReply? Handle(World world, string path, string query, byte[] body)
    {
        if (!path.StartsWith(Path, StringComparison.Ordinal)) return null;
        var sign = HttpUtility.ParseQueryString(query)[SignKey] ?? "";
        try
        {
            var reply = new Call(world, sign).Answer(path, body);
            return reply == null ? new ServerReply(404, []) : new ServerReply(200, JsonSerializer.SerializeToUtf8Bytes(reply, reply.GetType(), SFeedbackWire.Json));
        }
        catch (JsonException)
        {
            return new ServerReply(400, []);
        }
    }

    /// <summary>One request, with the signature that it came with.</summary>
    private sealed class Call(World world, string sign)
    {
        public SFeedbackResponse? Answer(string path, byte[] body) => path switch
        {
            "/user/login" => Login(Read<SFeedbackLoginRequest>(body)),
            "/user/commit" => Take(Read<SFeedbackSendRequest>(body)),
            "/user/feedbacksasc" => Tell(Read<SFeedbackGetRequest>(body)),
            _ => null,
        };

        private SFeedbackLoginResponse Login(SFeedbackLoginRequest request)
        {
            var settings = world.Settings.Support;
            if (request.app_id != settings.AppId || !Fits(settings.AppId, settings.AppSecret, request.timestamp.ToString(CultureInfo.InvariantCulture)))
                return new SFeedbackLoginResponse { code = Refused, error = "sign" };
            var client = world.Database.Find<SupportClientRow>(request.client_uid ?? "");
            if (client == null)
            {
                client = new SupportClientRow { Uid = NewSecret() };
                world.Database.Insert(client);
                Add(client.Uid, SFeedbackMessage.FromSupport, "feedback.welcome");
            }
            client.Key = NewSecret();
            world.Database.Update(client);
            return new SFeedbackLoginResponse { client_uid = client.Uid, client_key = client.Key };
        }

        private SFeedbackSendResponse Take(SFeedbackSendRequest request)
        {
            var text = request.text ?? "";
            if (!IsClient(request.client_uid, text)) return new SFeedbackSendResponse { code = Refused, error = "sign" };
            if (text.Length is 0 or > MostLetters || request.user_id?.Length > SSessionCommands.LongestInstall || HasWrittenAll(request.client_uid)) return new SFeedbackSendResponse { code = Refused, error = "text" };
            world.Database.Execute("update supportClients set User = ? where Uid = ?", request.user_id ?? "", request.client_uid);
            Add(request.client_uid, SFeedbackMessage.FromPlayer, text);
            Add(request.client_uid, SFeedbackMessage.FromSupport, "feedback.reply");
            return new SFeedbackSendResponse();
        }

        private SFeedbackGetResponse Tell(SFeedbackGetRequest request)
        {
            if (!IsClient(request.client_uid, request.begin_uid.ToString(CultureInfo.InvariantCulture)))
                return new SFeedbackGetResponse { code = Refused, error = "sign" };
            var (client, begin, count) = (request.client_uid, request.begin_uid, Math.Clamp(request.count, 0, LargestPage));
            return new SFeedbackGetResponse
            {
                data =
                [
                    .. world.Database.Query<SupportMessageRow>("select * from supportMessages where Client = ? and Number > ? order by Number limit ?", client, begin, count)
                        .Select(static row => new SFeedbackMessage { uid = row.Number, type = row.Type, text = row.Text, timestamp = row.At }),
                ],
            };
        }

        private void Add(string client, int type, string text)
        {
            var last = world.Database.ExecuteScalar<int>("select ifnull(max(Number), 0) from supportMessages where Client = ?", client);
            // Games ask for what is newer than theirs. A world that comes back from a copy has lost the last numbers, and must not give them again.
            var number = Math.Max(last + 1, (int)world.Now);
            world.Database.Insert(new SupportMessageRow { Client = client, Number = number, Type = type, Text = text, At = world.Now });
        }

        private bool HasWrittenAll(string client)
        {
            var yesterday = world.Now - STime.SEC_PER_DAY;
            return world.Database.ExecuteScalar<int>("select count(*) from supportMessages where Client = ? and Type = ? and At > ?", client, SFeedbackMessage.FromPlayer, yesterday) >= MostInADay;
        }

        private bool IsClient(string? client, string third) =>
            client is { Length: > 0 } && world.Database.Find<SupportClientRow>(client) is { } known && Fits(client, known.Key, third);

        private bool Fits(string first, string second, string third) => second.Length > 0 && CryptographicOperations.FixedTimeEquals(
            Encoding.ASCII.GetBytes(SFeedbackWire.Sign(world.Settings.Support.Prefix, first, second, third)), Encoding.ASCII.GetBytes(sign));

        private static T Read<T>(byte[] body) => JsonSerializer.Deserialize<T>(body, SFeedbackWire.Json) ?? throw new JsonException("The request is empty.");

        private static string NewSecret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
    }
}
