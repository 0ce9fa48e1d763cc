/*
 * Answers a client's request for a mission by building the plan, the battle and the match,
 * registering the match, and sending the key that opens its seat. The result is later counted by
 * MissionResults rather than by the usual settlement. Taps come in through the match's session and
 * go on to its script.
 */
using Halden.Common;
using Halden.Data;
using Halden.Match.Commands;
using Halden.Scenarios.Missions;
using Server.Combat;
using Server.Host;
using Server.Matches;
using Server.Players;

namespace Server.Missions;

/// <summary>Starts missions, and hands their scripts the players' taps.</summary>
sealed class MissionStarts(
    MissionCatalogue catalogue, MissionResults results, PlayerStore players, CardStore cards, BattleContent content,
    Matches.Matches matches, Schedule schedule, Clients clients, Random random)
{
    [Answers]
    void Start(StartMissionCommand command, Client client)
    {
        // A match from which the player has resigned does not count here, so he can start a
        // mission at once.
        if (matches.Of(client.Player) != null) throw new Refusal("A match is running");
        var mission = catalogue.Find(command.missionId) ?? throw new Refusal($"There is no mission '{command.missionId}'");
        var plan = new MatchPlan(matches.NextNumber(), mission.MapId, GameModeEnum.Default) { IsMission = true };
        var settings = content.Settings.matchSettings[MatchModeSettingsEnum.PvP];
        // The opponent has no cards of his own; what he builds comes from the script, at level 1.
        var opponent = new Contender(Constants.enemy, Deck: [], NexusLevel: 1, _ => 1);
        var battle = new Battle(content, mission.MapId, settings, random.Next(), Pupil(client.Player, mission), opponent);
        var match = new MissionMatch(plan, mission, battle, schedule, clients);
        // The seat must be open before the client learns its key below. The function runs only
        // when the match settles.
        matches.Add(match, () => new() { [client.Player] = results.Settle(match) });
        client.Send(new OnStartMissionCommand
        {
            data = new() { matchKey = match.Seat.Key, mapId = plan.MapId, backend = plan.LeadAway(client) }
        });
    }

    /// <summary>The scripts of a survival match report their taps too, but nobody waits for those.</summary>
    [Answers]
    void Answer(MissionCallbackCommand command, MatchSession session) => (session.Match as MissionMatch)?.Script.Answer(command.key);

    /// <summary>The mission's cards, at the player's levels.</summary>
    Contender Pupil(PlayerId player, Mission mission)
    {
        var levels = cards.All(player).ToDictionary(card => card.Card, card => card.Level);
        // A card that the player does not own is missing from the levels and reads as 0, which
        // becomes 1.
        int LevelOf(string card) => Math.Max(1, levels.GetValueOrDefault(card));
        return new(player, mission.Rules.deck, players.Get(player).Level, LevelOf) { IsDeckShuffled = false };
    }
}
