/*
 * Supplies the sixteen fixed cards that HomePage shows as its sample deck.
 */
using Halden.Ui.Kit;

namespace Halden.Ui.Home;

static class SampleDeck
{
    /// <summary>
    /// The list is built anew at each access, so every reader gets Card objects of its own; keep
    /// the result if the same ones are needed later.
    /// </summary>
    public static IEnumerable<Card> Cards =>
    [
        new("archer", Rarity.Common, 9, 3), new("guard", Rarity.Common, 8, 2), new("mana_mine", Rarity.Rare, 6, 4), new("storm_coil", Rarity.Epic, 4, 6),
        new("cannon", Rarity.Rare, 7, 5), new("duck", Rarity.Common, 9, 2), new("rocket", Rarity.Epic, 3, 5), new("mend", Rarity.Rare, 5, 3),
        new("barracks", Rarity.Common, 8, 4), new("brute", Rarity.Rare, 6, 6), new("ice_lamp", Rarity.Epic, 4, 4), new("drum", Rarity.Common, 9, 3),
        new("fireball", Rarity.Epic, 3, 5), new("jack_box", Rarity.Rare, 6, 4), new("relay", Rarity.Common, 10, 1), new("turtle", Rarity.Common, 7, 3),
    ];
}
