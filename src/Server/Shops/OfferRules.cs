using Quillfen.Stratum.Data;

namespace Server.Shops;

/// <summary>An offer of the bank in server.json. One of three pays for it: a price, a film or a product of the store.</summary>
public sealed class OfferRules : IData
{
    [DataName("ident")] public string id = "";
    [DataName("name")] public string? name;
    [DataName("icon")] public string? icon;
    /// <summary>Empty for a gift.</summary>
    [DataName("price")] public string[]? price;
    /// <summary>The percent that are taken off in the price already.</summary>
    [DataName("discount")] public int discount;
    [DataName("ad_action")] public string? adAction;
    [DataName("product")] public string? product;
    [DataName("product_id")] public string? productId;
    [DataName("times_a_day")] public int timesADay = int.MaxValue;
    [DataName("rewards")] public string[] rewards = [];
    /// <summary>In place of the rewards: one item for each day, again and again.</summary>
    [DataName("rewards_in_turn")] public string[] rewardsInTurn = [];

    /// <param name="day">Negative while the computer's clock stands before the game's first day.</param>
    public string[] RewardsOn(int day) => rewardsInTurn.Length > 0 ? [rewardsInTurn[Math.Abs(day % rewardsInTurn.Length)]] : rewards;
}
