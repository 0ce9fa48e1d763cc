/*
 * Lays out pictures in one grid, each above a short caption. Illustrations builds the keys from
 * two lists: a league name gives two keys, while the other entries are full keys already. Shown
 * turns a key into a captioned picture.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Ui;

/// <summary>All pictures that data files name, except cards.</summary>
static class ArtSheet
{
    /// <summary>
    /// Each name is used twice: "paper" becomes leagues/paper and leagues/paper_view, so a name
    /// added here needs both pictures.
    /// </summary>
    static readonly string[] leagues = ["paper", "cork", "felt", "pine", "tin", "copper", "brass", "porcelain", "amber", "moonstone", "comet", "clockmaker"];
    static readonly string[] others =
    [
        "art/icon", "biomes/forest", "biomes/winter", "maps/brook", "maps/orchard", "maps/causeway", "maps/rockery", "maps/playroom",
        "art/token_s", "art/token_m", "art/token_l", "art/hard_s", "art/hard_m", "art/hard_l", "art/soft_s", "art/soft_m",
        "art/chest_wood", "art/chest_silver", "art/chest_gold",
        "art/chest_wood_open", "art/chest_silver_open", "art/chest_gold_open",
    ];

    [Exhibit("art")]
    static Component Illustrations()
    {
        var signs = leagues.Select(name => Shown($"leagues/{name}"));
        var views = leagues.Select(name => Shown($"leagues/{name}_view"));
        var pictures = Grid(6, 16, 16, [.. signs, .. views, .. others.Select(Shown)]);
        return Layers(new PageBackground(Hue.Home).Fill(), pictures.Fill());
    }

    /// <summary>
    /// The caption is what follows the last slash: "art/chest_gold" reads "chest_gold".
    /// </summary>
    static Stack Shown(string key) => Column(4, Pieces.Illustration(key, 150), Small(key.Split('/')[^1], Colors.Sentence, 20)).Width(160);
}
