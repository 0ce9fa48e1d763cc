using Engine;
using Halden.Ui.Kit;
using SkiaSharp;

namespace Halden.Ui.Artwork;

/// <summary>The pictures of the menu's features, for when the player may use a new one.</summary>
static class FeatureSign
{
    static readonly SKColor top = Colors.Of("#7A68B6"), side = Colors.Of("#382A66");

    [Sprites("")]
    static Sprite? Find(string name) => name switch
    {
        "meta_pve" or "meta_trophy_road_pve_survival" => Sign("survival"),
        "meta_pvp_shop" => Sign("shop_coin"),
        "meta_slots" or "meta_trophy_road_slots" => Sign("slots"),
        "meta_guilds" => Sign("guild"),
        "meta_trophy_road_leaderboard" => Sign("trophy"),
        _ => null,
    };

    static OnTile Sign(string icon) => new(new VectorIcon(icon), top, side);
}
