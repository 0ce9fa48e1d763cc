using Quillfen.Stratum.Data;

namespace Halden.Data;

/// <summary>Features of the menu that open later.</summary>
public enum MetaTypeEnum
{
    Unknown,
    [DataName("pvp_shop")] PvpShop,
    [DataName("pve")] PvE,
    [DataName("slots")] Slots,
}
