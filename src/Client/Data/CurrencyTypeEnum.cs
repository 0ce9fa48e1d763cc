/*
 * Unknown is the zero value, so an unset field reads as it.
 */
using Quillfen.Stratum.Data;

namespace Halden.Data;

public enum CurrencyTypeEnum
{
    Unknown,
    [DataName("soft")] Soft,
    [DataName("hard")] Hard,
    [DataName("token")] CasinoToken,
    [DataName("pvp_shop_coin")] PvpShop,
}
