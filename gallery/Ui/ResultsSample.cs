/*
 * Composes a still picture of an opened chest: cards in flight above the chest, its contents in
 * chips and two keys at the bottom. Pieces later in the layers lie over earlier ones, so the
 * rocket covers the cards beside it and the chest covers them all. The common and rare cards come
 * in pairs with mirrored offsets and turns, such as -390 with 24 and 390 with -24.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Ui;

/// <summary>How an opened chest is composed of the kit; its window replaces this.</summary>
static class ResultsSample
{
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

    /// <summary>
    /// A card given a mana cost also gets a halo in the colour of its rarity; without one it gets
    /// neither. Of the cards here that singles out the rocket.
    /// </summary>
    static Component Fly(string picture, Rarity rarity, int level, int count, float width, float turn, int? mana = null)
    {
        // The count scales with the card: at width 340 its text is 81.6 high and hangs 57.8 below
        // the card's lower edge.
        var card = new Card(picture, rarity, level, mana, width) { Halo = mana == null ? null : rarity.Top }.With(Outlined($"x{count}", width * .24f).Pin(.5f, 0, 0, -width * .17f));
        card.Rect.Rotation = turn;
        return card;
    }
}
