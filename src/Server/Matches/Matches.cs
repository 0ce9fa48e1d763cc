using System.Text;
using Halden.Common;
using Halden.Match.Commands;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Host;
using Server.Players;

namespace Server.Matches;

/// <summary>The matches that are going on, and how their players hear of the end.</summary>
sealed class Matches(Clients clients, Sessions sessions, PlayerStore players, MatchResults results, TimeProvider time)
{
    readonly Dictionary<PlayerId, (Match Match, long Since)> running = [];
    long lastNumber;

    public bool AnyIsRunning => running.Count > 0;

    public Match? Of(PlayerId player) =>
        running.TryGetValue(player, out var entry) && !entry.Match.SeatOf(player).HasResigned ? entry.Match : null;

    public long NextNumber() => ++lastNumber;

    /// <summary>Opens the seats. Each stays open until its player has heard of the end.</summary>
    /// <param name="settle">Counts the result; without it <see cref="MatchResults"/> does.</param>
    public void Add(Match match, Func<Dictionary<PlayerId, MatchOutcome>>? settle = null)
    {
        var outcomes = new Dictionary<PlayerId, MatchOutcome>();
        foreach (var seat in match.Seats)
        {
            running[seat.Player] = (match, time.GetUtcNow().ToUnixTimeSeconds());
            seat.Game = clients.Find(seat.Player);
            sessions.Open(Authorization(seat.Player, seat.Key), new MatchSession(match, seat));
        }
        match.Finished += () =>
        {
            if (!match.Plan.IsResumable) Release(match);
        };
        match.Settling += () => outcomes = settle?.Invoke() ?? results.Settle(match);
        match.Settled += () => Release(match); // From now on a sign-in tells the new state: to show the rewards after it would count them twice.
        match.Delayed += message =>
        {
            foreach (var seat in match.Seats.Where(seat => !seat.IsExpected)) seat.IsExpected = Tell(seat, client => client.Send(message));
        };
        match.Concluded += seat =>
        {
            if (outcomes.Remove(seat.Player, out var outcome)) Close(seat, outcome.SendTo);
        };
        match.Aborted += () => Drop(match, new OnFindMatchCanceled());
        match.Suspended += farewell => Drop(match, farewell);
    }

    /// <summary>Whom a player sees on the other side.</summary>
    public OnResumePvPMatchCommand.Opponent Describe(Contender opponent)
    {
        if (opponent.Player == Constants.enemy)
            return new() { nickname = opponent.Character?.Name ?? "", rating = opponent.Character?.Rating ?? 0, id = opponent.Player, isBot = true };
        var other = players.Get(opponent.Player);
        return new() { nickname = other.Nickname, rating = other.Rating, id = opponent.Player };
    }

    /// <summary>A client that starts anew goes straight back into its match.</summary>
    [AtLogin]
    void Remind(Client client)
    {
        if (!running.TryGetValue(client.Player, out var entry) || !entry.Match.Plan.IsResumable) return;
        var seat = entry.Match.SeatOf(client.Player);
        seat.IsExpected = true;
        // The device that has just been ousted knows the old key.
        sessions.Close(Authorization(seat.Player, seat.Key));
        seat.ChangeKey();
        sessions.Open(Authorization(seat.Player, seat.Key), new MatchSession(entry.Match, seat));
        client.Send(new OnSyncPvpCommand { data = new() { createdAt = entry.Since, matchKey = seat.Key } });
    }

    /// <summary>
    /// Ends a match to which no client returns after it has signed in anew: it would keep its player from the next one.
    /// </summary>
    [AtLogin(Stage.Settle)]
    void EndUnresumable(Client client)
    {
        if (Of(client.Player) is { Plan.IsResumable: false } match) match.Resign(match.SeatOf(client.Player));
    }

    /// <summary>
    /// Leads the client back into its match, also when that has ended since the reminder: its results are shown on its field.
    /// </summary>
    [Answers]
    void Resume(ResumePvPMatchCommand command, Client client)
    {
        if (sessions.Find(Authorization(client.Player, command.matchKey)) is not MatchSession { Match: var match, Seat: var seat })
        {
            client.Send(new OnFindMatchCanceled());
            return;
        }
        seat.Game = client;
        client.Send(new OnResumePvPMatchCommand
        {
            data = new()
            {
                matchKey = seat.Key,
                mapId = match.Plan.MapId,
                backend = match.Plan.LeadAway(client),
                key = match.Plan.Number,
                opponent = Describe(seat.Side.Other.Contender)
            }
        });
    }

    void Drop(Match match, IData farewell)
    {
        Release(match);
        foreach (var seat in match.Seats) Close(seat, client => client.Send(farewell));
    }

    void Release(Match match)
    {
        foreach (var seat in match.Seats)
            if (running.TryGetValue(seat.Player, out var entry) && entry.Match == match) running.Remove(seat.Player);
    }

    void Close(Seat seat, Action<Client> tell)
    {
        sessions.Close(Authorization(seat.Player, seat.Key));
        Tell(seat, tell);
    }

    /// <summary>False for a player who is away or has resigned, and for a client that has signed in since and knows nothing of the match.</summary>
    bool Tell(Seat seat, Action<Client> tell)
    {
        if (clients.Find(seat.Player) is not { } client || client != seat.Game || seat.HasResigned) return false;
        tell(client);
        return true;
    }

    static string Authorization(PlayerId player, string key) => Convert.ToBase64String(Encoding.UTF8.GetBytes($"{player}~{key}"));
}
