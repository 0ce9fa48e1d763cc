/*
 * Puts a steady load on a server and reports how long its answers take. Gather must come first: it
 * logs everybody in and starts a task for each player, which sends commands until the crowd is
 * disposed of. Those tasks put their round trips into one queue, which Measure empties, lets fill
 * for a while and evaluates. Disturb adds two flooding clients, so a Measure before it and one
 * after it show the difference. Cancelling life ends the players.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;
using Halden.App.States;
using Halden.Data.Flags;
using Halden.Data.Profile;
using Halden.Match.Commands;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers;
using Quillfen.Stratum.Data;

namespace Bench.Load;

/// <summary>
/// Two hundred players at a server: a hundred fight in fifty matches, the others are in the menu.
/// Each sends a command twice a second; every fourth tries to build a tower, or writes to the database.
/// </summary>
sealed class Crowd(Uri server) : IDisposable
{
    const int matches = 50, idlers = 100, floodSize = 30_000;
    static readonly TimeSpan pause = TimeSpan.FromSeconds(.5);

    readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false });
    readonly CancellationTokenSource life = new();
    readonly ConcurrentQueue<double> roundTrips = [];
    readonly List<Task> players = [];
    /// <summary>
    /// Counts the logins, so that each has a device of its own, also when a flooding client comes
    /// back.
    /// </summary>
    int guests;

    public async Task Gather()
    {
        // Both fights must have begun before the next pair logs in, so just two of the crowd look
        // for an enemy at a time and they meet each other.
        for (int match = 0; match < matches; match++) await Task.WhenAll(Fight(await LogIn()), Fight(await LogIn()));
        for (int idler = 0; idler < idlers; idler++)
        {
            var (_, game) = await LogIn();
            Play(game, () => new ForceSyncUserCommand(), () => new SaveFlagCommand { ident = "seen", value = Random.Shared.Next(2) == 0 });
        }
    }

    /// <summary>The 99th percentile of the round trips from now on, in milliseconds.</summary>
    public async Task<double> Measure(TimeSpan time)
    {
        roundTrips.Clear();
        await Task.Delay(time);
        // A player whose command is never answered would only be missing from the figure.
        if (players.Find(player => player.IsFaulted) is { } failed) await failed;
        double[] sorted = [.. roundTrips.Order()];
        // Of 200 sorted values it takes index 198, the second largest. At least one round trip is
        // needed.
        return sorted[sorted.Length * 99 / 100];
    }

    /// <summary>One client sends its requests all at once, another never reads. Both come back whenever they are cut.</summary>
    public void Disturb()
    {
        players.Add(Task.Run(() => Flood(new ForceSyncUserCommand(), isDeaf: false)));
        players.Add(Task.Run(() => Flood(new StartGameCommand(), isDeaf: true)));
    }

    public void Dispose()
    {
        life.Cancel();
        http.Dispose();
    }

    async Task Flood(IData command, bool isDeaf)
    {
        while (!life.IsCancellationRequested)
        {
            using var game = (await LogIn()).Game;
            // Ends only when the crowd is disposed of, so the connection stays deaf for its whole
            // life.
            if (isDeaf) game.Deafness = Task.Delay(Timeout.Infinite, life.Token);
            for (int i = 0; i < floodSize; i++) game.Send(command);
            // Goes on when the server cuts the connection, or after two seconds if it does not;
            // then the socket is closed and a new guest logs in.
            await Task.WhenAny(game.Life, Task.Delay(2000));
        }
    }

    async Task Fight((long Id, LoadConnection Game) player)
    {
        var (id, game) = player;
        await game.Ask(new StartFindMatchCommand { usedDeck = "0" });
        game.Send(new StartMatchCommand { key = (await game.Hear<OnFindEnemyCommand>()).data.key });
        var match = (await game.Hear<OnMatchCreatedCommand>()).data;
        // The match is played on a second connection, to the back that the server named. Its
        // authorization is the player's id and the match key, as in "7~abc", in Base64.
        var lobby = await LoadConnection.Open(server, match.backend.id, Convert.ToBase64String(Encoding.UTF8.GetBytes($"{id}~{match.matchKey}")));
        var deck = (await lobby.Hear<OnMatchStartCommand>()).deck;
        await lobby.Ask(new ClientReadyCommand { matchKey = match.matchKey });
        Play(lobby, () => new PingCommand(), Build);
        // The first connection stays open beside the match, with a ping every five seconds.
        _ = StayAwake(game);

        // Near the own nexus, where most cells have energy.
        IData Build() => new CreateEntityCommand { position = Random.Shared.Next(22, 66), sourceId = deck[Random.Shared.Next(4)], type = "tower" };
    }

    void Play(LoadConnection connection, Func<IData> usual, Func<IData> everyFourth)
    {
        // The two fights of a pair may get here at the same time, and a List does not bear that.
        lock (players) players.Add(Task.Run(async () =>
        {
            using var _ = connection;
            // The random start spreads the fourth commands, so that the players do not build or
            // save in step.
            for (int turn = Random.Shared.Next(4); ; turn++)
            {
                // Between 0 and 1 second, half a second on average.
                await Task.Delay(pause * (2 * Random.Shared.NextDouble()), life.Token);
                var command = turn % 4 == 0 ? everyFourth() : usual();
                long start = Stopwatch.GetTimestamp();
                // After four seconds without an answer this throws; the player's task fails, and
                // Measure passes the failure on.
                await connection.Ask(command).WaitAsync(TimeSpan.FromSeconds(4));
                roundTrips.Enqueue(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        }));
    }

    async Task StayAwake(LoadConnection game)
    {
        using var _ = game;
        using var timer = new PeriodicTimer(TimeSpan.FromSeconds(5));
        while (await timer.WaitForNextTickAsync() && !life.IsCancellationRequested) game.Send(new PingTableCommand());
    }

    async Task<(long Id, LoadConnection Game)> LogIn()
    {
        var login = new JObject { ["device_id"] = $"bench-{Interlocked.Increment(ref guests)}", ["guest_name"] = "Guest" };
        // Calculated while login holds just the device and the name; sig and provider are added
        // afterwards.
        login["sig"] = GuestProviderMixin.CalculateSignature(login, KinlaySettings.Config?.Guest.ClientToken);
        login["provider"] = (int)ProviderType.Guest;
        using var answer = await http.PostAsync(new Uri(server, "/v3/auth"), new StringContent($"{login}"));
        var social = JObject.Parse(await answer.Content.ReadAsStringAsync())["social"]!;
        var game = await LoadConnection.Open(server, "game", (string)social["auth"]!["request_auth"]!);
        await game.Ask(new StartGameCommand());
        return ((long)social["user"]!["id"]!, game);
    }
}
