using Halden.Common;
using Halden.Match.Commands;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Server.Matches;

/// <summary>The matches that are going on, and how their players hear of the end.</summary>
sealed class Matches
{
    readonly Clients clients;
    readonly PlayerStore players;
    readonly GameContent content;
    readonly MatchResults results;
    readonly TimeProvider time;
    readonly Dictionary<PlayerId, (Match Match, long Since)> running = [];

    public Matches(Clients clients, PlayerStore players, GameContent content, MatchResults results, TimeProvider time)
    {
        this.clients = clients;
        this.players = players;
        this.content = content;
        this.results = results;
        this.time = time;
    }

    public Match? Of(PlayerId player) => running.TryGetValue(player, out var entry) ? entry.Match : null;

    /// <param name="close">Lets nobody in any more.</param>
    public void Add(Match match, Action close)
    {
        var outcomes = new Dictionary<PlayerId, MatchOutcome>();
        var present = new Dictionary<PlayerId, Client?>();
        foreach (var seat in match.Seats) running[seat.Player] = (match, time.GetUtcNow().ToUnixTimeSeconds());
        match.Finished += () =>
        {
            outcomes = results.Settle(match);
            foreach (var seat in match.Seats)
            {
                running.Remove(seat.Player);
                present[seat.Player] = clients.Find(seat.Player);
            }
        };
        match.Concluded += seat =>
        {
            if (!outcomes.Remove(seat.Player, out var outcome)) return;
            // A client that has connected since the end got the rewards with the rest of its state.
            if (clients.Find(seat.Player) is { } client && client == present[seat.Player]) outcome.SendTo(client);
            if (outcomes.Count == 0) close();
        };
        match.Aborted += () =>
        {
            close();
            foreach (var seat in match.Seats)
            {
                running.Remove(seat.Player);
                clients.Find(seat.Player)?.Send(new OnFindMatchCanceled());
            }
        };
    }

    /// <summary>Whom a player sees on the other side.</summary>
    public OnResumePvPMatchCommand.Opponent Describe(PlayerId opponent, PlayerId player)
    {
        if (opponent == Constants.enemy)
            return new() { nickname = content.Rules.opponent.name, rating = players.Get(player).Rating, id = opponent, isBot = true };
        var other = players.Get(opponent);
        return new() { nickname = other.Nickname, rating = other.Rating, id = opponent };
    }

    /// <summary>A client that starts anew goes straight back into its match.</summary>
    [AtLogin]
    void Remind(Client client)
    {
        if (running.TryGetValue(client.Player, out var entry) && entry.Match.Plan.IsRated)
            client.Send(new OnSyncPvpCommand { data = new() { createdAt = entry.Since, matchKey = entry.Match.Plan.Key } });
    }

    [Answers]
    void Resume(ResumePvPMatchCommand command, Client client)
    {
        if (Of(client.Player) is not { } match || match.Plan.Key != command.matchKey)
        {
            client.Send(new OnFindMatchCanceled());
            return;
        }
        var seat = Array.Find(match.Seats, seat => seat.Player == client.Player)!;
        client.Send(new OnResumePvPMatchCommand
        {
            data = new()
            {
                matchKey = match.Plan.Key,
                mapId = match.Plan.MapId,
                backend = match.Plan.Backend(client.Session.Host),
                key = match.Plan.Number,
                opponent = Describe(seat.Side.Other.Player, client.Player)
            }
        });
    }
}
