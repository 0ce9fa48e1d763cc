/*
 * Puts the pieces of the kit on one page, grouped under headed lines, and a second page shows
 * pieces in motion. Kit only creates the widget; the sheet itself comes from Build, and Created
 * gives the one bar kept as a field its values. The static helpers make pieces that need a call
 * after their constructor, or that occur several times with other values. Pieces are shown in
 * several states side by side, so a change in the kit can be judged at a glance.
 */
using Engine;
using Halden.Ui;
using Halden.Ui.Home;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Ui;

/// <summary>Every piece of the kit on one sheet.</summary>
sealed class KitSheet : Widget
{
    /// <summary>
    /// One button is made for each pair, in this order, and all share the width of their row
    /// equally through Grow.
    /// </summary>
    static readonly (Tone Tone, string Name)[] tones =
        [(Tone.Yellow, "Go"), (Tone.Blue, "Act"), (Tone.Lime, "Gain"), (Tone.Red, "Lose"), (Tone.Slate, "Quiet")];

    /// <summary>
    /// Kept as a field because two methods need the same bar: Created sets its values and Build
    /// places it.
    /// </summary>
    readonly SeparatedProgressBar way = new();

    [Exhibit("kit")]
    static Component Kit() => new KitSheet();

    /// <summary>
    /// Of a maximum of 2, the amount is .55 and the feature value .7, so the two can be told apart
    /// on the bar.
    /// </summary>
    protected override void Created() => way.ApplyValues(amount: 1.1f, feature: 1.4f, maxAmount: 2);

    /// <summary>
    /// Rows are given fixed heights where their pieces grow or have none of their own, and the
    /// column is aligned to the top, so a new part pushes down what follows it. The nine card faces
    /// are the widest fixed row: 3 * (150 + 96 + 58) plus eight gaps of 16 makes 1040, which leaves
    /// little room for larger faces.
    /// </summary>
    protected override Component Build() =>
        Column(18,
            new PageBackground(Hue.Home).Fill(),
            Part("Texts"),
            Row(40, Display("Display", 84), Title("Title 56"), Heading("Heading 42"), Label("Label 36")),
            Row(30,
                Sentence("Body 30, Medium, for sentences", 30).Grow(), Small("Small 26, Bold"),
                Label("128 450", 36, Colors.Soft), Label("1 240", 36, Colors.Hard), Label("+96", 32, Colors.Growth)),
            Part("Buttons: normal, disabled, prices"),
            Row(16, [.. tones.Select(tone => new KitButton(tone.Tone, tone.Name, 38).Height(84).Grow())]),
            Row(16,
                new KitButton(Tone.Blue, "Disabled", 34) { IsInteractable = false }.Grow(),
                new KitButton(Tone.Blue, Icon("soft", 46), Label(Tone.Blue, "800", 36)).Grow(),
                new KitButton(Tone.Blue, Icon("soft", 46), Label("9 000", 36, Colors.Short)).Grow(),
                Bought("Received").Grow(),
                new KitButton(Tone.Red, Icon("close", 36)).Width(84),
                new KitButton(Tone.Slate, Icon("settings", 42)).Width(84)).Height(84),
            Part("Plate, well, tile, tooltip, hint"),
            Row(16,
                Layers(Label("Plate", 30).Pin(.5f, .5f)).On(Plate()).Width(180),
                Layers(Label("Well", 30, Colors.Quiet).Pin(.5f, .5f)).On(Well(20)).Width(180),
                Layers(Label("Tile", 30).Pin(.5f, .5f)).On(Tile()).Width(180),
                Layers(new Text("Tooltip", new("Roboto-Black", 30, Colors.Ink)).Pin(.5f, .5f)).On(new Bubble(Side.Bottom, 90)).Width(190),
                Column(8, Hint("Bad", HintMood.Bad), Hint("Good", HintMood.Good)).Grow()).Height(116),
            Part("Bars and badges"),
            Row(30,
                new Bar(36, Filling.Progress) { Value = .5f, Next = .7f, Text = "12/20" }.Width(196),
                new Bar(36, Filling.Ready) { Value = 1, Text = "20/20" }.Width(196),
                way.Width(230),
                Health(SideTone.Player, 4, .7f), Health(SideTone.Enemy, 7, .4f)).Height(50),
            Row(24,
                Level(Label("24", 36), 80),
                new ManaDrop(5, 88),
                Row(0).Size(10, 10).With(Mark("3", 0, 0, 0, .5f)),
                Row(0).Size(90, 10).With(Mark("New", 60, 0, 0, .5f)),
                Chip("timer", "08:12:45"),
                new PageDots(3) { Current = 1 },
                new Counter("hard", Colors.Hard, sells: true) { Amount = 1240 }.Width(290)).Height(100),
            Part("Card face: three rarities, three sizes"),
            Row(16, [.. Cards("duck", Rarity.Common, 9, 2), .. Cards("cannon", Rarity.Rare, 7, 5), .. Cards("ice_lamp", Rarity.Epic, 4, 4)]).Align(0, 1),
            Part("Player row, tabs, text field, slider, toggle"),
            Row(16, Player(1, "Oswin", 2140, false).Grow(), Player(27, "Mirabel", 1486, true).Grow()),
            Row(16, new Tabs("Duels", "Survival", "All").Width(500), new TextBox("Name").Grow(), new TextBox("Search", "search").Grow()).Height(72),
            Row(36,
                Icon("music", 44), new Slider { Value = .62f }.Width(250),
                new Toggle { IsOn = true }, new Toggle(), new BusySign(120),
                new Dropdown { Options = ["First", "Second"] }.Width(180)).Height(110),
            Part("Card chosen, too dear, locked, empty, in need of upgrade"),
            Row(30,
                new Card("brute", Rarity.Rare, 6, 6, 100) { Halo = Colors.Neutral },
                new Card("fireball", Rarity.Epic, 3, 9, 100) { Paid = .6f },
                new Card("mend", Rarity.Rare, null, null, 100).With(Lock(100, Label("1 600", 20))),
                CardSlot(100, Colors.Growth),
                new Card("guard", Rarity.Common, 8, null, 100).With(UpgradeMark(46).Pin(0, 0)),
                new SaleBadge { Percent = 60 }).Height(140))
        .Pad(32, 20, 32, 0).Align(.5f, 1);

    /// <summary>
    /// The line is 2 high and grows, so it takes whatever width the name leaves.
    /// </summary>
    static Stack Part(string name)
    {
        var line = new Image(Strip(.3f, 0)).Height(2).Grow();
        return Row(14, Small(name, Colors.Sentence, 24), line);
    }

    /// <summary>
    /// The height is fixed at 54 because two hints stand one above the other in a row 116 high: 54
    /// + 8 + 54 = 116. A higher hint would no longer fit.
    /// </summary>
    static HintPlate Hint(string text, HintMood mood)
    {
        var hint = new HintPlate();
        hint.Show(text, mood);
        return hint.Height(54);
    }

    /// <summary>
    /// Side and level go in through Show and the fill through Value, a share from 0 to 1, such as
    /// .7 for the player's sample.
    /// </summary>
    static HealthBar Health(SideTone side, int level, float value)
    {
        var bar = HealthBar.Tower();
        bar.Show(side, level);
        bar.Value = value;
        return bar;
    }

    /// <summary>
    /// Gives the same card at widths 150, 96 and 58. The smallest is made with null for mana, so it
    /// shows the face without a cost. The result is spread into a row, where three calls give nine
    /// cards.
    /// </summary>
    static IEnumerable<Component> Cards(string picture, Rarity rarity, int level, int mana) =>
        [new Card(picture, rarity, level, mana, 150), new Card(picture, rarity, level, mana, 96), new Card(picture, rarity, level, null, 58)];

    /// <summary>
    /// The rating goes through GuiHelpers.ToNumberString, unlike the amounts written out by hand
    /// elsewhere on the sheet, so this row follows the number format of the interface. isOwn only
    /// chooses the plate behind the row.
    /// </summary>
    static Stack Player(int place, string name, int rating, bool isOwn) =>
        Row(16, Place(place), Label(name, 32), Space(), Icon("trophy", 36), Label(GuiHelpers.ToNumberString(rating), 34))
            .Pad(18, 0, 22, 0).On(RowPlate(isOwn)).Height(92);

    /// <summary>What moves, caught on its way; and a name in another script.</summary>
    [Exhibit("kit_motions", After = .35)]
    static Component Motions()
    {
        // Chest and sparks are kept in variables because each has to be started by a call before
        // the page is returned. Left in the nested expression they would stand still, and the
        // exhibit would show no motion.
        var chest = Illustration("art/chest_gold", 300);
        var sparks = new Sparks().Size(400, 400);
        sparks.Play();
        chest.Shine();
        return Column(100, new PageBackground(Hue.Home).Fill(), sparks, Row(0, chest), Label("你好 Oswin", 60));
    }
}
