/*
 * Lists the kinds of reward and ties them to their texts in the data through DataName.
 */
using Quillfen.Stratum.Data;

namespace Halden.Data;

public enum RewardTypeEnum
{
    /// <summary>
    /// Has no text of its own, and as zero it's what an unset field holds.
    /// </summary>
    Unknown,
    [DataName("currency")] Currency,
    [DataName("cardexp")] CardExp,
    [DataName("chest")] Chest,
    [DataName("card_unlock")] CardUnlock,
    /// <summary>
    /// The data says "map_unlock" for this.
    /// </summary>
    [DataName("map_unlock")] ArenaUnlock,
    [DataName("biome_unlock")] BiomeUnlock,
    [DataName("chest_begin")] ChestStart,
    [DataName("chest_end")] ChestEnd,
    [DataName("pvp_shop")] PvpShopExp,
    [DataName("meta_unlock")] GameMetaUnlock,
    [DataName("playerexp")] PlayerExp,
    [DataName("free")] Free,
    [DataName("random_cardexp")] RandomCardExp,
    [DataName("rating")] Rating,
}
