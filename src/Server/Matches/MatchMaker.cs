using Halden.Common;
using Halden.Data;
using Halden.Match.Commands;
using Server.Combat;
using Server.Combat.Bot;
using Server.Host;
using Server.Players;

namespace Server.Matches;

/// <summary>Brings players together, and starts their matches. Who finds nobody fights the server's own player.</summary>
sealed class MatchMaker(
    PlayerStore players, Contenders contenders, Unlocks unlocks, BattleContent content,
    Arrivals arrivals, Clients clients, Schedule schedule, Matches matches, Random random)
{
    static readonly TimeSpan Search = TimeSpan.FromSeconds(4);

    readonly List<(Client Client, Contender Contender)> waiting = [];
    readonly Dictionary<PlayerId, Match> found = [];

    /// <summary>He searches, or has a match.</summary>
    public bool IsBusy(PlayerId player) => matches.Of(player) != null || waiting.Exists(entry => entry.Client.Player == player);

    /// <summary>Tells two players that they fight each other.</summary>
    public void Pair(GameModeEnum mode, Contender one, Contender other) => Announce(Prepare(mode, one, other));

    [Answers]
    void Find(StartFindMatchCommand command, Client client)
    {
        var contender = contenders.Of(client.Player, command.usedDeck);
        Withdraw(client);
        if (matches.Of(client.Player) != null) throw new Refusal("A match is running");
        ForgetWhoFights();
        if (waiting.Find(entry => entry.Client.IsReached) is { Client: not null } other)
        {
            Forget(other.Client);
            Pair(GameModeEnum.Default, other.Contender, contender);
            return;
        }
        waiting.Add((client, contender));
        schedule.After(Search, () =>
        {
            ForgetWhoFights();
            if (!waiting.Contains((client, contender)) || clients.Find(client.Player) != client) return;
            Forget(client);
            Announce(AgainstServer(GameModeEnum.Default, contender));
        });
    }

    [Answers]
    void Cancel(CancelFindMatchCommand _, Client client)
    {
        Withdraw(client);
        // He was on his way into a match that was called off, and has searched on since.
        if (!client.IsAtHome) arrivals.ComeHome(client);
    }

    /// <summary>The client is ready to hear where the match that it found is fought.</summary>
    [Answers]
    void Start(StartMatchCommand command, Client client)
    {
        if (!found.TryGetValue(client.Player, out var match) || match.Plan.Number != command.key) throw new Refusal("There is no such match");
        found.Remove(client.Player);
        client.Send(new OnMatchCreatedCommand { data = WayInto(match, client) });
    }

    [Answers]
    void Practise(StartPracticeCommand command, Client client)
    {
        if (matches.Of(client.Player) != null) throw new Refusal("A match is running");
        var contender = contenders.Of(client.Player, command.usedDeck);
        var way = WayInto(AgainstServer(GameModeEnum.Practice, contender), client);
        var deck = contender.Deck.Select(card => new CardId(card));
        client.Send(new OnPracticeStartCommand
        {
            data = new() { matchKey = way.matchKey, mapId = way.mapId, backend = way.backend, deck = [.. deck] }
        });
    }

    /// <summary>
    /// A match that changes nothing, on a map of the developer's choice: against one other player, or else the server's own.
    /// It is announced like one that a search has found.
    /// </summary>
    [Answers, DeveloperOnly]
    void FightDirectly(DebugForceStartBattle command, Client client)
    {
        if (content.FindMap(command.mapId) is not { IsPvP: true }) throw new Refusal($"There is no map '{command.mapId}' for a duel");
        PlayerId[] humans = [.. command.opponents.Where(id => id != Constants.enemy).Prepend(client.Player).Distinct()];
        if (humans.Length > 2) throw new Refusal("A match has one opponent");
        if (!Array.TrueForAll(humans, id => clients.Find(id) is { IsReached: true })) throw new Refusal("The opponent is not online");
        if (Array.Exists(humans, id => matches.Of(id) != null)) throw new Refusal("A match is running");

        var fighters = Array.ConvertAll(humans, contenders.WithLastDeck);
        Announce(fighters is [var one, var other]
            ? Prepare(GameModeEnum.DebugRoom, one, other, command.mapId)
            : AgainstServer(GameModeEnum.DebugRoom, fighters[0], command.mapId));
        ForgetWhoFights();
    }

    /// <summary>Whom a developer may ask for a direct fight.</summary>
    [Answers, DeveloperOnly]
    void ListOnline(GetOnlineUsersCommand _, Client client)
    {
        var online = clients.All.Where(other => other is { IsInMatch: false, IsReached: true }).Select(other => other.Player);
        client.Send(new OnDebugSyncOnlineUsersCommand { data = [.. online.OrderBy(player => player.Value)] });
    }

    /// <summary>There is only this server, so the client's pings decide nothing.</summary>
    [Answers]
    void Note(PingTableCommand _, Client client) { }

    /// <summary>The player searches no more, and does not come to what was found.</summary>
    [AtLeave]
    void Withdraw(Client client)
    {
        Forget(client);
        if (found.Remove(client.Player, out var match)) match.Resign(match.SeatOf(client.Player));
    }

    void Forget(Client client) => waiting.RemoveAll(entry => entry.Client.Player == client.Player);

    /// <summary>A searcher may have begun a match of another kind meanwhile.</summary>
    void ForgetWhoFights() => waiting.RemoveAll(entry => matches.Of(entry.Client.Player) != null);

    Match AgainstServer(GameModeEnum mode, Contender contender, string? map = null)
    {
        var player = players.Get(contender.Player);
        var match = Prepare(mode, contender, contenders.Opponent(player, random), map);
        match.Battle.Join(match.Battle.Sides[1], Strength.At(player.Rating));
        return match;
    }

    /// <param name="map">Without it one is drawn.</param>
    Match Prepare(GameModeEnum mode, Contender one, Contender other, string? map = null)
    {
        map ??= random.GetItems(MapsFor(one, other), 1)[0];
        var plan = new MatchPlan(matches.NextNumber(), map, mode);
        var settings = content.Settings.matchSettings[mode == GameModeEnum.Practice ? MatchModeSettingsEnum.Practice : MatchModeSettingsEnum.PvP];
        var battle = new Battle(content, map, settings, random.Next(), one, other);
        var match = mode == GameModeEnum.Guild ? new FriendlyMatch(plan, battle, schedule, clients) : new Match(plan, battle, schedule, clients);
        matches.Add(match);
        return match;
    }

    /// <summary>The maps that all human contenders have unlocked.</summary>
    string[] MapsFor(params Contender[] contenders)
    {
        var humans = contenders.Where(contender => contender.Player != Constants.enemy);
        var unlocked = humans.Select(human => unlocks.Of(players.Get(human.Player), RewardTypeEnum.ArenaUnlock));
        return [.. unlocked.Aggregate((common, maps) => common.Intersect(maps))];
    }

    void Announce(Match match)
    {
        foreach (var seat in match.Seats)
        {
            found[seat.Player] = match;
            var opponent = matches.Describe(seat.Side.Other.Contender);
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

    static OnMatchCreatedCommand.MatchData WayInto(Match match, Client client) =>
        new() { matchKey = match.SeatOf(client.Player).Key, mapId = match.Plan.MapId, backend = match.Plan.LeadAway(client) };
}
