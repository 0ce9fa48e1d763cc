/*
 * Gives the mission check scripts that a player could not finish and expects an exception that
 * names the fault. A case holds just the script's steps; the test wraps them in rules with a fixed
 * five-card deck, parses these and checks them against the game's content.
 */
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Content;
using Server.Missions;

namespace Tests;

public sealed class MissionScriptTests
{
    [Theory]
    [InlineData("""{"do": "build", "card": "ghost", "cell": [3, 12]}""", "no card 'ghost'")]
    [InlineData("""{"do": "say", "area": [[0, 0], [11, 3]]}""", "off the map")]
    [InlineData("""{"do": "play", "card": "relay", "cell": [5, 5]}""", "'relay' is not in the first hand")]
    [InlineData("""{"do": "play", "card": "mage"}, {"do": "play", "card": "mage"}""", "'mage' is not in the first hand")]
    public void A_script_that_could_not_be_finished_is_refused(string lines, string fault)
    {
        var parser = new DataParser();
        // With two dollar signs single braces stay literal JSON, and {{lines}} alone is filled in.
        var rules = parser.Parse<MissionRules>($$"""{"deck": ["archer", "mage", "cannon", "bolt", "relay"], "script": [{{lines}}]}""")!;
        var content = new BattleContent(new GameContent(parser));
        Assert.Contains(fault, Assert.Throws<InvalidDataException>(() => new Mission("test", "brook", rules).Check(content)).Message);
    }
}
