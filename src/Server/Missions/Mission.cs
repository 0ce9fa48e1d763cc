/*
 * Ties a mission's id and map to its rules, and checks before any play that each line of the
 * script names existing cards, cells on the map and a known verb, throwing at the first fault.
 */
using Halden.Combat.Maps;
using Server.Combat;

namespace Server.Missions;

sealed record Mission(string Id, string MapId, MissionRules Rules)
{
    /// <exception cref="InvalidDataException">The script could not be played to its end.</exception>
    public void Check(BattleContent content)
    {
        var size = content.Map(MapId).Size;
        var grid = new MapGrid(size.X, size.Y);
        foreach (string card in Rules.deck) Demand(content.IsCard(card), $"there is no card '{card}'");
        foreach (var line in Rules.script)
        {
            Demand(line.verb != ScriptLine.Verb.Unknown, "a line does nothing");
            Demand(line.Cells.All(grid.Contains), "a cell is off the map");
            if (line.verb == ScriptLine.Verb.Build) Demand(content.IsCard(line.card), $"there is no card '{line.card}'");
        }
        // Each play line uses up one copy: with a single 'a' in the first hand, a second line that
        // plays 'a' fails.
        var unplayed = Rules.deck.Take(Hand.Size).ToList();
        foreach (var line in Rules.script.Where(line => line.verb == ScriptLine.Verb.Play))
            Demand(unplayed.Remove(line.card!), $"'{line.card}' is not in the first hand");
    }

    void Demand(bool isSound, string fault)
    {
        if (!isSound) throw new InvalidDataException($"The mission {Id} can't be played: {fault}.");
    }
}
