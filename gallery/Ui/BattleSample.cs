/*
 * Composes a still picture of a battle from pieces of the kit, with fixed values and no game
 * behind it. Battle stacks the ground first and then the score, the clock, both towers, both name
 * plates and the hand, each pinned to a point of the stage with an offset. The helpers exist
 * because bars take side and level through a call, which does not fit into one nested expression.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Ui;

/// <summary>How the frame of a battle is composed of the kit; the battle's window replaces it.</summary>
static class BattleSample
{
    [Exhibit("sample_battle")]
    static Component Battle() =>
        Layers(
            new Ground(Hue.Survival).Fill(),
            Layers(
                Row(-8,
                    Flags(SideTone.Player, 2, 18, 0),
                    Column(-4, Small("Time", Colors.Sentence, 25), Label("2:14", 50)).Pad(0, 8, 0, 4).On(FieldPlate()).Size(196, 98),
                    Flags(SideTone.Enemy, 1, 0, 18)).Pin(.5f, 1, 0, -76),
                Layers(Icon("battle", 52).Pin(.5f, .5f)).On(Strip(.8f, 20)).Size(76, 76).Pin(0, 1, 70, -76),
                Layers(Icon("network_warning", 52).Pin(.5f, .5f)).On(Strip(.8f, 20)).Size(76, 76).Pin(1, 1, -70, -76),
                Name("Oswin", "1 512", SideTone.Enemy, 11, .58f).Pin(.5f, 1, 0, -300),
                Tower(SideTone.Player, 5, .7f).Pin(.7f, .5f), Tower(SideTone.Enemy, 3, .45f).Pin(.3f, .6f),
                Name("Mirabel", "1 486", SideTone.Player, 12, .92f).Pin(.5f, 1, 0, -1250),
                Hand().Size(1140, 420).Pin(.5f, 0, 0, 154)).OnStage());

    /// <summary>
    /// The numbers of the hand agree with each other and should be changed together. The drop shows
    /// 4 mana and the bar is at .46 of 10 parts, so the fifth is under way. Cost .3 is the 3 mana
    /// of the archer, the card with the halo. The brute costs 6, of which 4 are there: 4 / 6 gives
    /// Paid = .67.
    /// </summary>
    static Stack Hand() =>
        Layers(
            new ManaDrop(4, 124).Pin(0, 1, 142, -56),
            new Bar(50, Filling.Mana) { Value = .46f, Cost = .3f, Parts = 10 }.Size(852, 50).Pin(0, 1, 652, -53),
            Small("Next", Colors.Sentence, 28).Pin(0, 1, 134, -156),
            new Card("guard", Rarity.Common, 8, 2, 132) { Paid = 1 }.Pin(0, 1, 134, -261),
            new Card("ice_lamp", Rarity.Epic, 4, 4, 194).Pin(0, 1, 323, -224),
            new Card("archer", Rarity.Common, 9, 3, 194) { Halo = Colors.Neutral }.Pin(0, 1, 542, -204),
            new Card("mend", Rarity.Rare, 5, 3, 194).Pin(0, 1, 762, -224),
            new Card("brute", Rarity.Rare, 6, 6, 194) { Paid = .67f }.Pin(0, 1, 981, -224))
        .On(FieldPlate(42));

    /// <summary>
    /// The two sides fill their three flags from opposite ends, away from the clock between them.
    /// The player with 2 won lights flags 0 and 1; the enemy with 1 won lights flag 2, since 2
    /// &gt;= 3 - 1. The others are drawn in a faded outline colour.
    /// </summary>
    static Stack Flags(SideTone side, int won, float left, float right) =>
        Row(16, [.. Enumerable.Range(0, 3).Select(flag => Icon("flag_score", 46, 3, (side == SideTone.Player ? flag < won : flag >= 3 - won) ? side.Top : Colors.Outline.Fade(.5f)))])
        .On(SidePlate(side, left, right)).Size(255, 66);

    static HealthBar Tower(SideTone side, int level, float health)
    {
        var bar = HealthBar.Tower();
        bar.Show(side, level);
        bar.Value = health;
        return bar;
    }

    /// <summary>
    /// Sets a name and a rating above a nexus bar; Space between them pushes the rating to the
    /// right edge.
    /// </summary>
    static Stack Name(string name, string rating, SideTone side, int level, float health)
    {
        var bar = HealthBar.Nexus();
        bar.Show(side, level);
        bar.Value = health;
        return Column(10, Row(5, Outlined(name, 28), Space(), Icon("trophy", 28), Outlined(rating, 26)), bar).Width(250);
    }
}
