using System.Collections.Concurrent;
using System.Diagnostics;
using Google.Protobuf;
using Harbor.Pbs;
using Quill.Common;
using tern.Game;
using Tern.Pbs;

namespace Tern.Benchmarks;

/// <summary>
/// Players who win one level after the other at a server of its own process. Each sends its next command when the one before is
/// answered and its turn has come: a crowd sends as much in a second whether it is small or large.
/// </summary>
/// <param name="address">Of the server.</param>
/// <param name="secret">Signs the first handshake of each.</param>
internal sealed class ServerCrowd(string address, string secret)
{
    /// <summary>More than the server has to bear, so that a slow one shows.</summary>
    private const int Offered = 800;

    private readonly HttpClient line = new() { BaseAddress = new Uri(address) };
    private readonly ConcurrentBag<double> waits = [];

    /// <param name="count">How many play.</param>
    /// <param name="seconds">How long.</param>
    /// <returns>Commands answered in a second, and within how many milliseconds half of them were.</returns>
    public (double PerSecond, double Half) Play(int count, int seconds)
    {
        var players = Task.WhenAll(Enumerable.Range(0, count).Select(number => Task.Run(() => Join($"{count}-{number}")))).GetAwaiter().GetResult();
        return Play(players, seconds, static (player, _) => player.Play());
    }

    /// <param name="players">Who plays.</param>
    /// <param name="seconds">How long.</param>
    /// <param name="next">What one of them sends in each turn.</param>
    public (double PerSecond, double Half) Play(IReadOnlyList<Session> players, int seconds, Func<Session, int, (string Path, IMessage Request)> next)
    {
        var count = players.Count;
        waits.Clear();
        var pause = TimeSpan.FromSeconds((double)count / Offered);
        var begun = Stopwatch.GetTimestamp();
        Task.WhenAll(players.Select((player, number) => Task.Run(async () =>
        {
            var sending = 0;
            for (var turn = pause * number / count; turn.TotalSeconds < seconds; turn += pause)
            {
                var early = turn - Stopwatch.GetElapsedTime(begun);
                if (early > TimeSpan.Zero) await Task.Delay(early);
                else turn -= early;
                var sent = Stopwatch.GetTimestamp();
                var (path, request) = next(player, number + sending++);
                await Send(player, path, request);
                waits.Add(Stopwatch.GetElapsedTime(sent).TotalMilliseconds);
            }
        }))).GetAwaiter().GetResult();
        return (waits.Count / Stopwatch.GetElapsedTime(begun).TotalSeconds, waits.Order().ElementAt(waits.Count / 2));
    }

    private async Task<Session> Join(string install)
    {
        var request = new PbInitRequest { ClientRid = 12345678, AdjustUid = install, ClientAt = Now, Content = new PbLoginRequest().ToByteString() };
        var reply = PbInitResponse.Parser.ParseFrom(await Post(SSessionCommands.Login.Path, request, secret));
        var version = PbLoginResponse.Parser.ParseFrom(reply.Content).GameConfig.Version.V;
        return new Session(reply.AccountId, HarborService.MakeKey(request.ClientRid, reply.TokenRid, secret), 0, version);
    }

    private async Task Send(Session player, string path, IMessage request)
    {
        var reply = PbResponse.Parser.ParseFrom(await Post(path, player.Wrap(request, Now), player.Key));
        if (reply.Code != HarborService.Succeeded) throw new InvalidOperationException($"{path} is answered with {reply.Code}: {reply.ErrMsg}");
    }

    private async Task<byte[]> Post(string path, IMessage envelope, string key)
    {
        var body = envelope.ToByteArray();
        using var reply = await line.PostAsync($"{path}?sign={SHash.GetHmacSha1(body, key)}", new ByteArrayContent(body));
        return await reply.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync();
    }

    private static long Now => TimeProvider.System.GetUtcNow().ToUnixTimeSeconds();
}
