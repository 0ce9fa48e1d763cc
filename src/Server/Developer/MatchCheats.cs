/*
 * Carries out developer commands on the match that the sender plays in. Commands that change the
 * battle do so inside the match's Cheat, while those that only look read the battle directly. A
 * command that can't be met ends in a Refusal, thrown before anything is changed. Answers go
 * through Tell, which reaches the sender's side alone.
 */
using Halden.Common;
using Halden.Developer.Commands;
using Halden.Match.Commands;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Combat.Modes;
using Server.Host;
using Server.Matches;

namespace Server.Developer;

/// <summary>Looks into the sender's match, and changes it against its rules.</summary>
sealed class MatchCheats(Matches.Matches matches)
{
    [Answers, DeveloperOnly]
    void SetMana(DebugSetManaCommand command, MatchSession session) => session.Match.Cheat(battle =>
    {
        // Both ends are allowed, and the upper one is the battle's own maximum, so it is read here
        // and not fixed in a constant.
        if (command.mana < 0 || command.mana > battle.MaxMana) throw new Refusal($"Mana is from 0 to {battle.MaxMana}, not {command.mana}");
        session.Seat.Side.Mana = command.mana;
        Tell(session, _ => new OnChangeManaCommand { manaCount = command.mana });
    });

    /// <summary>The sender has set his own clock. No message could set that of a second player.</summary>
    [Answers, DeveloperOnly]
    void SetTimeLeft(DebugSetRemainMatchTimeCommand command, MatchSession session) => session.Match.Cheat(battle =>
    {
        // A siege brings its own length, and other modes fall back to the match settings. A
        // negative length stands for no limit, so there is nothing to count down from.
        int length = (battle.Mode as Siege)?.Length ?? battle.Settings.matchDuration;
        if (length < 0) throw new Refusal("This match has no time limit");
        // The clock counts up from the start: with a length of 180 and 30 to remain, it is set to
        // 150.
        battle.ClockTime = length - (double)command.remain;
    });

    [Answers, DeveloperOnly]
    void MakeInvulnerable(DebugPvEGodModeCommand _, MatchSession session) => session.Match.Cheat(battle =>
    {
        if (battle.Mode is not Siege) throw new Refusal("God mode is for survival");
        session.Seat.Side.IsInvulnerable = true;
    });

    [Answers, DeveloperOnly]
    void Destroy(DebugDestroyEntityCommand command, MatchSession session) => session.Match.Cheat(battle =>
    {
        // An unknown id is refused here, before any health is touched.
        var entity = Find(battle, command.entityId);
        if (entity.Stats.IsNexus) battle.HealthRules.SetHealth(entity, 0);
        battle.HealthRules.Kill(entity, killer: null);
    });

    [Answers, DeveloperOnly]
    void Locate(DebugGetPosCommand command, MatchSession session)
    {
        var entity = Find(session.Match.Battle, command.entityId);
        // The cell is worked out from the receiving feed, since the same position has another
        // index for the other side.
        Tell(session, feed => new OnDebugEntityPositionCommand { entityId = entity.EntityId, position = feed.Index(entity.PhysicPosition) });
    }

    [Answers, DeveloperOnly]
    void ShowRevealedCells(DebugGetFogCommand _, MatchSession session)
    {
        var siege = session.Match.Battle.Mode as Siege ?? throw new Refusal("This match has no fog");
        Tell(session, feed => new OnDebugGetFogCommand { tiles = [.. siege.RevealedCells.Select(feed.Index)] });
    }

    /// <summary>The sender gives up, also where he has no connection to his match any more.</summary>
    [Answers, DeveloperOnly]
    void Finish(DebugForceFinishPvpMatch _, Client client)
    {
        var match = matches.Of(client.Player) ?? throw new Refusal("No match is running");
        match.Resign(match.SeatOf(client.Player));
    }

    /// <summary>
    /// Searches both sides, so the sender can also name an entity of his opponent.
    /// </summary>
    static BattleEntity Find(Battle battle, EntityId id) =>
        battle.Sides.SelectMany(side => side.Entities).FirstOrDefault(entity => entity.EntityId == id)
        ?? throw new Refusal($"Neither side has an entity {id}");

    /// <summary>Through the sender's feed, which turns cells to his side of the map.</summary>
    static void Tell(MatchSession session, Func<PlayerFeed, IData> describe)
    {
        session.Match.Battle.Broadcast(feed =>
        {
            // The description is built only for a feed of the sender's side. Each answer is queued
            // under the mana order, whatever it tells.
            if (feed.Side == session.Seat.Side) feed.Enqueue(MessageOrder.Mana, describe(feed));
        });
        session.Match.Flush();
    }
}
