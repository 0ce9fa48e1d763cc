using System.Security.Cryptography;
using System.Text;
using Halden.Common;
using Halden.Data;
using Halden.Match.Commands;
using Halden.Scenarios;
using Server.Combat;
using Server.Combat.Bot;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Server.Matches;

/// <summary>Brings players together, and starts their matches. Who finds nobody fights the server's own player.</summary>
sealed class MatchMaker(PlayerStore players, Contenders fighters, Unlocks unlocks, BattleContent content, GameContent files, Sessions sessions, Clients clients, Schedule schedule, Matches matches, Random random)
{
    static readonly TimeSpan Search = TimeSpan.FromSeconds(4);

    readonly List<(Client Client, Contender Fighter)> waiting = [];
    readonly Dictionary<PlayerId, Match> found = [];
    readonly Dictionary<string, MissionData> missions = files.Table<MissionData>("missions");
    long lastNumber;

    [Answers]
    void Find(StartFindMatchCommand command, Client client)
    {
        var fighter = fighters.Of(client.Player, command.usedDeck);
        Withdraw(client);
        if (matches.Of(client.Player) != null) throw new Refusal("A match is running");
        if (waiting is [var other, ..])
        {
            Forget(other.Client);
            Announce(Prepare(GameModeEnum.Default, other.Fighter, fighter));
            return;
        }
        waiting.Add((client, fighter));
        schedule.After(Search, () =>
        {
            if (!waiting.Contains((client, fighter)) || clients.Find(client.Player) != client) return;
            Forget(client);
            Announce(AgainstServer(GameModeEnum.Default, fighter));
        });
    }

    [Answers]
    void Cancel(CancelFindMatchCommand _, Client client) => Withdraw(client);

    /// <summary>The client is ready to hear where the match that it found is fought.</summary>
    [Answers]
    void Start(StartMatchCommand command, Client client)
    {
        if (!found.Remove(client.Player, out var match) || match.Plan.Number != command.key) throw new Refusal("There is no such match");
        client.Send(new OnMatchCreatedCommand { data = new() { matchKey = match.Plan.Key, mapId = match.Plan.MapId, backend = match.Plan.Backend(client.Session.Host) } });
    }

    [Answers]
    void Practise(StartPracticeCommand command, Client client)
    {
        if (matches.Of(client.Player) != null) throw new Refusal("A match is running");
        var fighter = fighters.Of(client.Player, command.usedDeck);
        var plan = AgainstServer(GameModeEnum.Practice, fighter).Plan;
        client.Send(new OnPracticeStartCommand { data = new() { matchKey = plan.Key, mapId = plan.MapId, backend = plan.Backend(client.Session.Host), deck = [.. fighter.Deck.Select(card => new CardId(card))] } });
    }

    /// <summary>A mission is fought on its own map.</summary>
    [Answers]
    void StartMission(StartMissionCommand command, Client client)
    {
        if (matches.Of(client.Player) != null) throw new Refusal("A match is running");
        if (!missions.TryGetValue(command.missionId, out var mission)) throw new Refusal($"There is no mission '{command.missionId}'");
        var plan = AgainstServer(GameModeEnum.Default, fighters.Of(client.Player, command.usedDeck), mission.mapId).Plan;
        client.Send(new OnStartMissionCommand { data = new() { matchKey = plan.Key, mapId = plan.MapId, backend = plan.Backend(client.Session.Host) } });
    }

    /// <summary>All servers are here, so the distances say nothing.</summary>
    [Answers]
    void Note(PingTableCommand _, Client client) { }

    /// <summary>The player searches no more, and does not come to what was found.</summary>
    void Withdraw(Client client)
    {
        Forget(client);
        if (found.Remove(client.Player, out var match)) match.Abort();
    }

    void Forget(Client client) => waiting.RemoveAll(entry => entry.Client.Player == client.Player);

    Match AgainstServer(GameModeEnum mode, Contender fighter, string? map = null)
    {
        var player = players.Get(fighter.Player);
        var match = Prepare(mode, fighter, fighters.Opponent(player, random), map);
        match.Battle.Join(match.Battle.Sides[1], Strength.At(player.Rating));
        return match;
    }

    Match Prepare(GameModeEnum mode, Contender one, Contender other, string? map = null)
    {
        map ??= random.GetItems(MapsFor(one, other), 1)[0];
        var plan = new MatchPlan(++lastNumber, RandomNumberGenerator.GetHexString(32, lowercase: true), map, mode);
        var settings = content.Settings.matchSettings[mode == GameModeEnum.Practice ? MatchModeSettingsEnum.Practice : MatchModeSettingsEnum.PvP];
        var match = new Match(plan, new(content, map, settings, random.Next(), one, other), schedule, clients);
        foreach (var seat in match.Seats) sessions.Open(Authorization(plan, seat.Player), new MatchSession(match, seat));
        matches.Add(match, () => { foreach (var seat in match.Seats) sessions.Close(Authorization(plan, seat.Player)); });
        return match;
    }

    /// <summary>Only where both have been already.</summary>
    string[] MapsFor(params Contender[] fighters) =>
        [.. fighters.Where(fighter => fighter.Player != Constants.enemy).Select(fighter => unlocks.Of(players.Get(fighter.Player), RewardTypeEnum.ArenaUnlock)).Aggregate((all, others) => all.Intersect(others))];

    void Announce(Match match)
    {
        foreach (var seat in match.Seats)
        {
            found[seat.Player] = match;
            var opponent = matches.Describe(seat.Side.Other.Player, seat.Player);
            clients.Find(seat.Player)?.Send(new OnFindEnemyCommand
            {
                data = new()
                {
                    key = match.Plan.Number,
                    team = [new() { nickname = opponent.nickname, rating = opponent.rating, userId = opponent.id }],
                    bots = opponent.isBot ? [opponent.id] : []
                }
            });
        }
    }

    static string Authorization(MatchPlan plan, PlayerId player) => Convert.ToBase64String(Encoding.UTF8.GetBytes($"{player}~{plan.Key}"));
}
