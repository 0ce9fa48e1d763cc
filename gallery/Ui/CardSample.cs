/*
 * Composes a still picture of the card collection: a deck panel on top and the owned cards below
 * it. Both parts draw on the same deck array, so a change there shows in the panel, in the grid of
 * owned cards and in the numbers written by hand. Owned picks the state of a card by its place in
 * the grid alone.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Ui;

/// <summary>How the collection is composed of the kit; its window replaces this.</summary>
static class CardSample
{
    /// <summary>
    /// Fifteen cards, which with the one empty slot fill two rows of eight. Their mana adds up to
    /// 57, and 57 / 15 is the 3.8 written in the deck bar, so that label has to follow a change of
    /// the costs. The first twelve also appear as owned cards, so the order matters too.
    /// </summary>
    static readonly (string Picture, Rarity Rarity, int Level, int Mana)[] deck =
    [
        ("archer", Rarity.Common, 9, 3), ("guard", Rarity.Common, 8, 2), ("mana_mine", Rarity.Rare, 6, 4),
        ("storm_coil", Rarity.Epic, 4, 6), ("cannon", Rarity.Rare, 7, 5), ("duck", Rarity.Common, 9, 2),
        ("rocket", Rarity.Epic, 3, 5), ("mend", Rarity.Rare, 5, 3), ("barracks", Rarity.Common, 8, 4),
        ("brute", Rarity.Rare, 6, 6), ("ice_lamp", Rarity.Epic, 4, 4), ("drum", Rarity.Common, 9, 3),
        ("fireball", Rarity.Epic, 3, 5), ("jack_box", Rarity.Rare, 6, 4), ("relay", Rarity.Common, 10, 1),
    ];

    [Exhibit("sample_cards")]
    static Component Collection()
    {
        var deckButtons = Enumerable.Range(1, 5).Select(Deck);
        var deckBar = Row(8, [.. deckButtons, new TextBox().Height(64).Grow(), Label("3.8", 42), Icon("mana_drop", 46)]);
        var deckCards = deck.Select(card => new Card(card.Picture, card.Rarity, card.Level, card.Mana, 108));
        var deckGrid = Grid(8, 14, 14, [.. deckCards, CardSlot(108, Colors.Growth)]);
        var deckPanel = Column(24, deckBar.Height(72), deckGrid).Pad(24, 18, 24, 22).On(Plate(.8f));

        var sortButton = new KitButton(Tone.Slate, Icon("sort", 38), Label(Tone.Slate, "Mana", 32)).Size(240, 72);
        var heading = Row(20, Heading("Collection"), Sentence("21 of 24", 30), Space(), sortButton);
        var owned = Grid(4, 32, 22, [.. deck.Take(12).Select((card, i) => Owned(card, i))]);

        var page = Column(20, deckPanel, heading, owned).Pad(32, 148, 32, 0).Align(.5f, 1);
        return Layers(new PageBackground(Hue.Cards).Fill(), page.OnStage());
    }

    /// <summary>
    /// Number 2 plays the chosen deck and is yellow; the other four are slate with a quieter label.
    /// </summary>
    static KitButton Deck(int number) => number == 2
        ? new KitButton(Tone.Yellow, "2", 38) { Cut = 14 }.Width(72)
        : new KitButton(Tone.Slate, Label($"{number}", 34, Colors.Sentence)) { Cut = 14 }.Width(72);

    static Stack Owned((string Picture, Rarity Rarity, int Level, int Mana) card, int index)
    {
        // Indexes 3, 7 and 11 are ready for an upgrade, the last card in each row of four. They
        // get a full bar and an upgrade mark.
        bool isReady = index % 4 == 3;
        var face = new Card(card.Picture, card.Rarity, card.Level, card.Mana, 222) { Halo = index == 5 ? card.Rarity.Top : null };
        // For cards that are not ready the fill grows with the index, from .1 at 0 to .7 at 10, so
        // that the bar is seen at many lengths.
        var bar = new Bar(34, isReady ? Filling.Ready : Filling.Progress) { Value = isReady ? 1 : .1f + index * .06f, Text = isReady ? "50/50" : "12/20" };
        if (isReady) bar.With(UpgradeMark(52).Pin(0, .5f, 8));
        return Column(16, index == 4 ? face.With(Mark("New", 36, -4, 0)) : face, bar);
    }
}
