/*
 * Translates the keys that battles use into template paths.
 */
namespace Halden.Ui.Pools;

/// <summary>The templates of what floats over the battlefield, by the names that battles use.</summary>
public static class Blueprints
{
    /// <summary>
    /// Key and path need not resemble each other: manaDrelictBubble leads to bubbles/derelict, so
    /// neither can be derived from the other.
    /// </summary>
    static readonly Dictionary<string, string> bubbleBlueprints = new()
    {
        ["playerNexusBubble"] = "bubbles/player_nexus",
        ["enemyNexusBubble"] = "bubbles/enemy_nexus",
        ["playerTowerBubble"] = "bubbles/player_tower",
        ["enemyTowerBubble"] = "bubbles/enemy_tower",
        ["playerPawnBubble"] = "bubbles/player_pawn",
        ["enemyPawnBubble"] = "bubbles/enemy_pawn",
        ["enemyFortBubble"] = "bubbles/enemy_fort",
        ["cardPreviewTextBubble"] = "bubbles/card_preview",
        ["manaDrelictBubble"] = "bubbles/derelict",
        ["chestSmallIconSpriteReference"] = "icons/chest_small",
    };

    /// <summary>
    /// The case of letters counts, and a key that isn't in the table throws KeyNotFoundException.
    /// </summary>
    public static string GetBubbleBlueprint(string key) => bubbleBlueprints[key];
}
