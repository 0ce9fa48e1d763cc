/*
 * Lets developers start a training on a board that their client sends, and play cards for the
 * other side while it runs. Start builds both contenders, the battle and the match, registers the
 * match and then sends the client to it. The two enemy commands turn the client's position into a
 * cell and pass the card on to the session's training match.
 */
using Halden.Common;
using Halden.Data;
using Halden.Match.Commands;
using Halden.Match.Training;
using Server.Combat;
using Server.Combat.Modes;
using Server.Host;
using Server.Matches;
using Server.Players;

namespace Server.Training;

/// <summary>Starts trainings, and plays their enemy's cards.</summary>
sealed class TrainingCommands(CardStore cards, BattleContent content, Matches.Matches matches, Schedule schedule, Clients clients, Random random)
{
    [Answers, DeveloperOnly]
    void Start(StartTrainingCommand command, Client client)
    {
        if (matches.Of(client.Player) != null) throw new Refusal("A match is running");
        var board = command.map;
        if (content.FindMap(board.MapId) == null) throw new Refusal($"There is no map '{board.MapId}'");
        var player = WithAllCards(client.Player);
        // The enemy is a copy that differs only in its player id, so both sides have the same deck
        // and levels.
        var enemy = player with { Player = Constants.enemy };
        var settings = content.Settings.matchSettings[MatchModeSettingsEnum.Training];
        var battle = new Battle(content, board.MapId, settings, random.Next(), player, enemy, battle => new Sandbox(battle, board));
        var plan = new MatchPlan(matches.NextNumber(), board.MapId, GameModeEnum.Training);
        var match = new TrainingMatch(plan, battle, schedule, clients);
        matches.Add(match);
        client.Send(new OnTrainingStartCommand
        {
            backend = plan.LeadAway(client),
            match = new() { matchKey = match.Seat.Key, mapId = plan.MapId, deck = [.. player.Deck] }
        });
    }

    [Answers, DeveloperOnly]
    void BuildForEnemy(MatchSession session, CreateEnemyEntityCommand command)
    {
        string? card = command.sourceId.Value;
        // The cell depends on the size of the card as well as on the position; a spell is placed
        // with size 1.
        var place = session.Seat.CellOf(command.position, content.SizeOf(card));
        TrainingOf(session).PlayForEnemy(new(card, place, Parent: command.parentId));
    }

    [Answers, DeveloperOnly]
    void CastForEnemy(MatchSession session, TrainingCastSpellCommand command) =>
        TrainingOf(session).PlayForEnemy(new(command.sourceId.Value, session.Seat.CellOf(command.position, 1), IsSpell: true));

    /// <summary>At the levels that the client gives the towers of its board: the player's own, and 0 for all that he lacks.</summary>
    Contender WithAllCards(PlayerId player)
    {
        var levels = cards.All(player).ToDictionary(card => card.Card, card => card.Level);
        string[] deck = [.. content.Cards.Select(card => card.Id)];
        // A card that the player owns at level 7 gives 7, and one missing from the dictionary
        // gives 0. The deck keeps the order of the content's cards, as it is not shuffled.
        return new(player, deck, NexusLevel: 0, card => levels.GetValueOrDefault(card)) { IsDeckShuffled = false };
    }

    static TrainingMatch TrainingOf(MatchSession session) => session.Match as TrainingMatch ?? throw new Refusal("This is no training");
}
