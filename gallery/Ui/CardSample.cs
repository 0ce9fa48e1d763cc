using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Ui;

/// <summary>How the collection and a card's popup are composed of the kit; their windows replace this.</summary>
static class CardSample
{
    static readonly (string Picture, Rarity Rarity, int Level, int Mana)[] deck =
    [
        ("archer", Rarity.Common, 9, 3), ("guard", Rarity.Common, 8, 2), ("mana_mine", Rarity.Rare, 6, 4), ("storm_coil", Rarity.Epic, 4, 6), ("cannon", Rarity.Rare, 7, 5),
        ("duck", Rarity.Common, 9, 2), ("rocket", Rarity.Epic, 3, 5), ("mend", Rarity.Rare, 5, 3), ("barracks", Rarity.Common, 8, 4), ("brute", Rarity.Rare, 6, 6),
        ("ice_lamp", Rarity.Epic, 4, 4), ("drum", Rarity.Common, 9, 3), ("fireball", Rarity.Epic, 3, 5), ("jack_box", Rarity.Rare, 6, 4), ("relay", Rarity.Common, 10, 1),
    ];

    [Exhibit("sample_cards")]
    static Component Collection() =>
        Layers(
            new Ground(Hue.Cards).Fill(),
            Column(20,
                Column(24,
                    Row(8, [.. Enumerable.Range(1, 5).Select(Deck), new TextBox().Height(64).Grow(), Label("3.8", 42), Icon("mana_drop", 46)]).Height(72),
                    Grid(8, 14, 14, [.. deck.Select(card => new Card(card.Picture, card.Rarity, card.Level, card.Mana, 108)), CardSlot(108, Colors.Growth)])).Pad(24, 18, 24, 22).On(Plate(.8f)),
                Row(20, Heading("Collection"), Sentence("21 of 24", 30), Space(), new Key(Tone.Slate, Icon("sort", 38), Label(Tone.Slate, "Mana", 32)).Size(240, 72)),
                Grid(4, 32, 22, [.. deck.Take(12).Select((card, i) => Owned(card, i))]))
            .Pad(32, 148, 32, 0).Align(.5f, 1).OnStage());

    [Exhibit("sample_card_popup")]
    static Component Popup() =>
        Layers(
            new Ground(Hue.Cards).Fill(),
            new Image(Dark()).Fill(),
            Column(22,
                Stage(Rarity.Epic, 748).Width(994).With(
                    Art("cards/storm_coil", 690).Pin(.64f, .49f),
                    Title("Storm Coil", 66).Pin(0, 1, 216, -70),
                    Column(12, Row(0, Chip("tower", "Tower", 56), Space()), Row(0, Chip("role_attack", "Attacker", 56), Space())).Size(300, 124).Pin(0, 1, 194, -210),
                    new Card("storm_coil", Rarity.Epic, 4, 6, 206).Pin(0, 0, 150, 172)),
                Column(22,
                    Row(30, Label("Level 4"), new Bar(44, Filling.Ready) { Value = 1, Text = "24/20" }.Grow(), Sentence("Next", 30), Label("Level 5")),
                    Titled(Heading("Properties", 38)),
                    Grid(2, 12, 12,
                        Property("health", "Health", "1 240", "+96").Width(450), Property("damage", "Damage", "86", "+7"), Property("attack_speed", "Attack time", "0.8 s"), Property("range", "Range", "5.5"),
                        Property("target", "Targets", "3", "+1"), Property("energy", "Energy use", "2"), Property("armor", "Armour", "12", "+2"), Property("build_time", "Build time", "4 s"),
                        Property("radius", "Arc radius", "1.5"), Property("unit_flying", "Hits air", "Yes"), Property("role_control", "Stun", "0.3 s"), Property("capacity", "Limit", "2")),
                    new PageDots(3) { Current = 1 },
                    Row(24,
                        new Key(Tone.Slate, Icon("minus", 38), Label(Tone.Slate, "Remove", 40)).Width(296),
                        new Key(Tone.Lime, Label(Tone.Lime, "Upgrade", 52), Icon("soft", 64), Label(Tone.Lime, "2 000", 52)).Grow()).Height(140)).Pad(40, 0, 40, 0),
                Close().Pin(1, 1, -72, -72))
            .Pad(3, 3, 3, 44).On(Plate(1, 40)).Width(1000).Pin(.5f, .5f));

    static Key Deck(int number) => number == 2
        ? new Key(Tone.Yellow, "2", 38) { Cut = 14 }.Width(72)
        : new Key(Tone.Slate, Label($"{number}", 34, Colors.Sentence)) { Cut = 14 }.Width(72);

    static Stack Owned((string Picture, Rarity Rarity, int Level, int Mana) card, int index)
    {
        bool isReady = index % 4 == 3;
        var face = new Card(card.Picture, card.Rarity, card.Level, card.Mana, 222) { Halo = index == 5 ? card.Rarity.Top : null };
        var bar = new Bar(34, isReady ? Filling.Ready : Filling.Progress) { Value = isReady ? 1 : .1f + index * .06f, Text = isReady ? "50/50" : "12/20" };
        if (isReady) bar.With(UpgradeMark(52).Pin(0, .5f, 8));
        return Column(16, index == 4 ? face.With(Mark("New", 36, -4, 0)) : face, bar);
    }
}
