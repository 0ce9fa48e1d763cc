using Engine;
using Halden.Ui.Guilds;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Ui;

/// <summary>Every piece of the kit on one sheet.</summary>
sealed class KitSheet : Widget
{
    static readonly Tone[] tones = [Tone.Yellow, Tone.Blue, Tone.Lime, Tone.Red, Tone.Slate];

    [Exhibit("kit")]
    static Component Kit() => new KitSheet();

    protected override Component Build() =>
        Column(40,
            Ground("#4B3586", "#1E1440"),
            Row(40, Title("Title 56"), Heading("Heading 42"), Label("Label 36"), Small("Small 26")),
            Sentence("A sentence with <color=#DEFE75>colour</color>, <size=130%>size</size>, an icon <sprite name=\"trophy\"> and its own end, which wraps where the width of its column says so."),
            Row(16, [.. tones.Select(tone => new Key(tone, "Key").Height(84).Grow())]),
            Row(16, new Key(Tone.Blue, Icon("soft", 46), Label(Tone.Blue, "800", 38)).Grow(), new Key(Tone.Yellow, "Off", 38) { IsInteractable = false }.Grow(), new Key(Tone.Red, Icon("close", 38)).Width(92)),
            Row(16, Layers(Label("Plate").Pin(.5f, .5f)).On(Plate()).Grow(), Layers(Label("Well").Pin(.5f, .5f)).On(Well(20)).Grow(), Layers(Label("Tile").Pin(.5f, .5f)).On(Tile()).Grow()).Height(130),
            Row(30, new Bar(36, Colors.Of("#A996E6"), Colors.Of("#7A66C0")) { Value = .6f, Text = "12/20" }.Grow(), new Way(.55f, .7f, 3, "gift").Grow(), Chip("timer", "08:12:45")),
            Row(30, new Counter("hard", Colors.Hard, sells: true) { Amount = 1240 }.Width(290), new ManaDrop(5, 88), Node(80, Colors.Of("#9C86EE"), Colors.Of("#5A45A6")), new SearchField("Search").Height(72).Grow()),
            Row(60, new Card("duck", Rarity.Common, 9, 2), new Card("cannon", Rarity.Rare, 7, 5), new Card("ice_lamp", Rarity.Epic, 4, 4, 148)),
            new PlayerRow(Player.Samples[0]),
            Titled(Heading("Titled")))
        .Pad(40);
}
