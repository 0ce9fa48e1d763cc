/*
 * Turns connection events and player commands into calls on the match that the client's session
 * holds. The constructor subscribes to the connection events, while the methods marked Answers
 * take one command apiece. Cards and readiness go to the Match together with the session's own
 * seat, so a player acts only for his side. Ping and mana are answered here directly.
 */
using Halden.Match.Commands;
using Server.Host;

namespace Server.Matches;

/// <summary>What players say to their match.</summary>
sealed class MatchCommands
{
    public MatchCommands(Clients clients)
    {
        // Current would drop this client, because the seat takes its connection only within Enter.
        clients.Joined += client => { if (client.Session is MatchSession session) session.Match.Enter(session.Seat, client); };
        clients.Reached += (client, isReached) => { if (Current(client) is { } session) session.Match.Reach(session.Seat, isReached); };
        // HasLeft tells a deliberate exit from a lost connection; only the former can make
        // Match.Leave resign the seat.
        clients.Left += client => { if (Current(client) is { } session) session.Match.Leave(session.Seat, client.HasLeft); };
    }

    [Answers]
    void GetReady(MatchSession session, ClientReadyCommand command) => session.Match.GetReady(session.Seat, command.matchKey);

    [Answers]
    void Build(MatchSession session, CreateEntityCommand command)
    {
        string? card = command.sourceId.Value;
        var place = session.Seat.CellOf(command.position, session.Match.Battle.Content.SizeOf(card));
        // A missing payload gives null, which does not equal true, so the card is played without a
        // bonus.
        session.Match.Play(session.Seat, new(card, place, Parent: command.parentId, IsBonus: command.payload?.useBonusCard == true));
    }

    [Answers]
    void Cast(MatchSession session, CastSpellCommand command) =>
        session.Match.Play(session.Seat, new(command.sourceId.Value, session.Seat.CellOf(command.position, 1), IsSpell: true));

    [Answers]
    void Pause(MatchSession session, PauseCommand _) => session.Match.Pause(true);

    [Answers]
    void Unpause(MatchSession session, UnpauseCommand _) => session.Match.Pause(false);

    [Answers]
    void Ping(Client client, PingCommand _) => client.Send(new OnPongCommand());

    [Answers]
    void CountMana(Client client, MatchSession session, PvPGetManaCommand _) => client.Send(new OnDebugPvPGetManaCommand { mana = session.Seat.Side.Mana });

    /// <summary>Only for statistics, which this server does not keep.</summary>
    [Answers]
    void NoteRefusedCard(MatchSession session, FailedUseCardCommand command) { }

    /// <summary>An older connection of a player who is back counts no more.</summary>
    static MatchSession? Current(Client client) => client.Session is MatchSession session && session.Seat.Client == client ? session : null;
}
