using Halden.Data;

namespace Server.Payments;

/// <summary>An offer that a player wants for money.</summary>
/// <param name="Product">As the price catalogue names it: "gems".</param>
/// <param name="ProductId">As the store names it: "gems.0.99".</param>
public sealed record Order(string OfferId, string Product, string ProductId, ItemData[] Goods);
