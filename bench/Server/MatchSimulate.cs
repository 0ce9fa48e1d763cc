/*
 * Times a battle that the server's bots play to its result, with the content loaded beforehand and
 * so left out of the figure.
 */
using Halden.Data;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Combat.Bot;

namespace Bench.Battles;

/// <summary>A whole match of three minutes between two opponents of the server. Peer: our limit.</summary>
sealed class MatchSimulate : IMeasure
{
    public string Name => "match.simulate";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        var content = new BattleContent(new(new DataParser()));
        string[] cards = [.. content.Cards.Select(card => card.Id)];
        return (watch.Time(() => Play(content, cards)) / 1e6, 1000);
    }

    static void Play(BattleContent content, string[] cards)
    {
        var settings = content.Settings.matchSettings[MatchModeSettingsEnum.PvP];
        // The seed is fixed, so that repeated runs start alike. The decks are the first and the
        // last 16 cards; with fewer than 32 in all they would overlap.
        var battle = new Battle(content, "brook", settings, seed: 1, new(2, cards[..16], 5, _ => 5), new(3, cards[^16..], 5, _ => 5));
        foreach (var side in battle.Sides)
        {
            battle.Join(side, Strength.Master);
            battle.OpenFeed(side);
        }
        while (battle.Result == null) battle.Step();
    }
}
