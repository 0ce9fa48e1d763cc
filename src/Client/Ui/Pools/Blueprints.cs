namespace Halden.Ui.Pools;

/// <summary>The templates of what floats over the battlefield, by the names that battles use.</summary>
public static class Blueprints
{
    static readonly Dictionary<string, string> bubbleBlueprints = new()
    {
        ["playerNexusBubble"] = "player_nexus_bubble",
        ["enemyNexusBubble"] = "enemy_nexus_bubble",
        ["playerTowerBubble"] = "player_tower_bubble",
        ["enemyTowerBubble"] = "enemy_tower_bubble",
        ["playerPawnBubble"] = "player_pawn_bubble",
        ["enemyPawnBubble"] = "enemy_pawn_bubble",
        ["enemyFortBubble"] = "enemy_fort_bubble",
        ["cardPreviewTextBubble"] = "text_card_preview",
        ["manaDrelictBubble"] = "derelict_bubble",
        ["chestSmallIconSpriteReference"] = "icons/chest_small",
    };

    public static string GetBubbleBlueprint(string key) => bubbleBlueprints[key];
}
