/*
 * Composes a still picture of a shop: a wide offer on top, then a row of daily deals and a row of
 * chests. Item gives all six goods the same tile, whatever picture and price they are handed, so a
 * change there shows in both rows. Prices are passed in as components, which lets a currency, an
 * advert, a free gift and a sold item share one slot. Names, amounts and times are fixed samples.
 */
using Engine;
using Halden.Ui.Kit;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Ui;

/// <summary>How a shop is composed of the kit; the windows of the shops replace it.</summary>
static class ShopSample
{
    [Exhibit("sample_shop")]
    static Component Shop() =>
        Layers(
            new PageBackground(Hue.Shop).Fill(),
            Column(24,
                Offer(),
                Header(Heading("Daily deals"), Chip("timer", "08:12:45")),
                Row(24,
                    Item("Rocket", Card(), "", null, Price("soft", "1 000")),
                    Item("Coins", Illustration("art/soft_s", 200), "500", Colors.Soft,
                        new KitButton(Tone.Lime, Icon("advert", 44, 0, Tone.Lime.Label), Label(Tone.Lime, "1/3", 36))),
                    Item("Gems", Illustration("art/hard_s", 200), "10", Colors.Hard, new KitButton(Tone.Lime, "FREE", 36)).With(Mark("!", -30))),
                Header(Heading("Chests")),
                Row(24,
                    Item("Oak Chest", Illustration("art/chest_wood", 226), "", null, Price("soft", "800")),
                    Item("Jade Chest", Illustration("art/chest_silver", 226), "", null, Price("hard", "120")),
                    Item("Sun Chest", Illustration("art/chest_gold", 226), "", null, Bought("Bought"))))
            .Pad(48, 148, 48, 48).Align(.5f, 1).OnStage());

    /// <summary>
    /// The currency is the name of an icon, such as "soft" or "hard", and the amount is text
    /// already formatted for display.
    /// </summary>
    static KitButton Price(string currency, string amount) => new(Tone.Blue, Icon(currency, 46), Label(Tone.Blue, amount, 36));

    /// <summary>
    /// The picture of the deal for a card. The bar's values belong together: 8/20 is .4, and the
    /// five cards on offer would bring it to 13/20, which is Next = .65.
    /// </summary>
    static Stack Card() =>
        Column(16,
            Row(0, new Card("rocket", Rarity.Epic, 3, null, 116)),
            Row(12, new Bar(36, Filling.Progress) { Value = .4f, Next = .65f, Text = "8/20" }.Width(186), Outlined("+5", 32, Colors.Growth)));

    /// <summary>
    /// Three tiles of 312 with two gaps of 24 take 984, so the width cannot change without the row.
    /// An amount, when there is one, lies over the picture and is pinned 138 above the bottom edge,
    /// which keeps it clear of the price, 86 high on 14 of padding.
    /// </summary>
    static Stack Item(string name, Component picture, string amount, SKColor? color, Component price)
    {
        // An item with an amount has its picture raised by 16, to leave room for the number.
        var shown = Layers(picture.Pin(.5f, .5f, 0, amount == "" ? 0 : 16));
        var item = Column(0, Label(name, 32), shown.Grow(), price.Height(86))
            .Pad(16, 14, 16, 14).On(Tile()).Size(312, 372);
        return amount == "" ? item : item.With(Outlined(amount, 42, color).Pin(.5f, 0, 0, 138));
    }

    /// <summary>
    /// The picture fills the whole plate and the details lie over its right side, pushed there by
    /// Space. Its pieces are pinned by shares of the plate and stay at or left of .53, so that they
    /// keep out of the 372 wide details.
    /// </summary>
    static Stack Offer()
    {
        var picture = Layers(
            Illustration("art/soft_m", 250).Pin(.16f, .3f),
            Illustration("art/chest_gold", 370).Pin(.34f, .45f),
            Illustration("art/hard_m", 180).Pin(.5f, .2f),
            Sale("60%", "SALE").Pin(.53f, .77f),
            Chip("timer", "23:41:09").Pin(.13f, .89f));
        var details = Column(14,
            Title("Founder's Chest", 44),
            Good("hard", "1 200", Colors.Hard),
            Good("soft", "25 000", Colors.Soft),
            Good("cards", "10 epic cards", Colors.Cream),
            new KitButton(Tone.Yellow, "€4.99", 50).Height(104));
        return Row(0, picture.Fill(), Space(), details.Width(372)).Pad(0, 16, 32, 16).On(OfferPlate()).Height(400);
    }

    /// <summary>
    /// One line of the offer's contents; it is aligned left so that the icons of all lines stand
    /// below each other.
    /// </summary>
    static Stack Good(string icon, string amount, SKColor color) => Row(14, Icon(icon, 46), Label(amount, 36, color)).Align(0, .5f).Pad(8, 0, 0, 0);
}
