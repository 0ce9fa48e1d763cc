using Quillfen.Stratum.Data;

namespace Halden.Shops.Offers;

public sealed class OffersCommonData : IData
{
    /// <summary>Seconds between two offers that show themselves.</summary>
    [DataName("offers_popup_cooldown")] public int offersPopupCooldown;
}
