using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Ui;

/// <summary>How the end of a match and an opened chest are composed of the kit; their windows replace this.</summary>
static class ResultsSample
{
    [Exhibit("sample_results")]
    static Component Results() =>
        Layers(
            new Ground(Hue.Home).Fill(),
            new Image(Dark(.45f)).Fill(),
            Shine(1000).Pin(.5f, 1, 0, -356),
            Column(24,
                Art("art/nexus", 470).Pin(.5f, 1, 0, -268),
                Display("VICTORY").Height(170),
                Side(SideTone.Player, "12", "Mirabel", "1 514", "Dawn Watch", 3),
                Side(SideTone.Enemy, "11", "Oswin", "1 498", "Red Harbour", 1),
                Row(24,
                    Icon("rating", 118, 5),
                    Column(26,
                        Row(14, Label("Copper League II", 38), Space(), Small("1 486", Colors.Sentence, 38), Label("+28", 46, Colors.Growth)),
                        new Way { Value = .7f, Gain = .78f }.Steps(3)).Grow()).Pad(22, 14, 40, 22).On(Plate(.9f, 28)).Height(176),
                Titled(Heading("Rewards", 44)),
                Row(24,
                    Prize(Art("art/soft_m", 190), "240", Colors.Soft), Prize(Icon("shop_coin", 132, 6), "12", Colors.Coin),
                    Prize(Art("art/chest_silver", 200), "Chest"), Prize(Icon("experience", 126, 6), "+60", Colors.Growth)),
                Space(),
                new Key(Tone.Yellow, "Awesome!", 68) { Glows = true, Cut = 32 }.Size(700, 172))
            .Pad(64, 400, 64, 98).OnStage());

    [Exhibit("sample_chest")]
    static Component Chest() =>
        Layers(
            new Ground(Hue.Home).Fill(),
            new Image(Dark(.55f)).Fill(),
            Shine(1050).Pin(.5f, .5f, 0, -270),
            Layers(
                Title("Sun Chest", 84).Pin(.5f, 1, 0, -128),
                Chip("cards", "58 cards", 56).Pin(.5f, 1, 0, -214),
                Fly("guard", Rarity.Common, 8, 24, 176, 24).Pin(.5f, 1, -390, -800), Fly("turtle", Rarity.Common, 7, 18, 176, -24).Pin(.5f, 1, 390, -800),
                Fly("brute", Rarity.Rare, 6, 8, 230, 13).Pin(.5f, 1, -306, -540), Fly("mana_mine", Rarity.Rare, 6, 6, 230, -13).Pin(.5f, 1, 306, -540),
                Fly("rocket", Rarity.Epic, 3, 2, 340, 0, 5).With(UpgradeMark(90).Pin(0, 0, 0, 40)).Pin(.5f, 1, 0, -530),
                Art("art/chest_gold_open", 660).Pin(.5f, 1, 0, -1240),
                Chip("soft", "+1 250", 72, Colors.Soft).Pin(.5f, 1, -150, -1578), Chip("hard", "+30", 72, Colors.Hard).Pin(.5f, 1, 150, -1578),
                Row(32,
                    new Key(Tone.Lime, Icon("advert", 66, 0, Tone.Lime.Label), Label(Tone.Lime, "One more", 46)).Width(420),
                    new Key(Tone.Yellow, "Continue", 60) { Glows = true }.Grow()).Size(952, 152).Pin(.5f, 0, 0, 176)).OnStage());

    static Component Fly(string picture, Rarity rarity, int level, int count, float width, float turn, int? mana = null)
    {
        var card = new Card(picture, rarity, level, mana, width) { Halo = mana == null ? null : rarity.Top }.With(Outlined($"x{count}", width * .24f).Pin(.5f, 0, 0, -width * .17f));
        card.Rect.Rotation = turn;
        return card;
    }

    static Stack Side(SideTone side, string level, string name, string rating, string guild, int flags) =>
        Row(24,
            Node(98, side.Node, side.Node).With(Label(level, 42).Pin(.5f, .5f)),
            Column(8,
                Row(0, Label(name, 44), Space()),
                Row(8, Icon("trophy", 34), Label(rating, 32), Small(guild, side.Quiet, 30), Space())).Grow(),
            Row(2, [.. Enumerable.Range(0, 3).Select(flag => Flag(flag < flags))]))
        .Pad(30, 0, 24, 0).On(SidePlate(side)).Height(140);

    static Image Flag(bool isWon)
    {
        var flag = Icon("flag_score", 84, isWon ? 4 : 0, isWon ? null : Colors.Outline);
        flag.Alpha = isWon ? 1 : .4f;
        return flag;
    }
}
