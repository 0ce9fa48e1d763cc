using Halden.Shops.Offers;
using Quillfen.Stratum.Data;
using Server.Players;

namespace Server.Shops;

/// <summary>The special offers in server.json, and what their looks have in common.</summary>
public sealed class SpecialOfferRules : IData
{
    [DataName("hours")] public double hours;
    [DataName("show")] public ShopSpecialOfferClientData show = new();
    [DataName("templates")] public ShopSpecialOfferLayout templates = new();
    [DataName("character")] public string character = "";
    [DataName("widget_character")] public string widgetCharacter = "";
    [DataName("offers")] public Offer[] offers = [];

    public sealed class Offer : IData
    {
        [DataName("ident")] public string id = "";
        [DataName("when/player_level")] public int playerLevel;
        [DataName("when/best_rating")] public int bestRating;
        [DataName("product")] public string product = "";
        [DataName("product_id")] public string productId = "";
        [DataName("discount")] public int discount;
        /// <summary>The first one is shown large.</summary>
        [DataName("rewards")] public string[] rewards = [];
        [DataName("title")] public string title = "";
        /// <summary>Two of the background, two of its rounded corner, and that of the pattern.</summary>
        [DataName("colours")] public Rgba[] colours = [];

        public bool IsReachedBy(Player player) => player.Level >= playerLevel && player.MaxRating >= bestRating;
    }
}
