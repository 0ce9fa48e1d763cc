using Halden.Common;
using Halden.Data;

namespace Server.Payments;

/// <summary>An order as it was stored when its purchase began. It stays payable after its offer has ended.</summary>
/// <param name="Id">The game's payment id, and the account service's transaction id too.</param>
/// <param name="PaidBy">The store's id of the purchase that has paid it; null before.</param>
public sealed record Payment(int Id, PlayerId Player, string OfferId, string ProductId, ItemData[] Goods, string? PaidBy);
