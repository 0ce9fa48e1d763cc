/*
 * Maps a bubble's name to a new object of the class that draws it. Where several names share a
 * class, the arguments to its constructor make the difference: the side's tone, or the resource
 * with its icon and colour.
 */
using Engine;
using Halden.Ui.Kit;

namespace Halden.Match.Bubbles;

/// <summary>All that hangs over the field, by the names that settings and battles use. Each side has its own colours.</summary>
static class BubbleTemplates
{
    /// <summary>
    /// A name that no arm matches, be it only for its upper or lower case, gives null and not an
    /// exception. The bubbles come without their entity or place, which follow through calls such
    /// as SetEntity, Bind or SetEffect.
    /// </summary>
    [Templates("bubbles")]
    static Component? Make(string name) => name switch
    {
        "player_nexus" => new NexusBubble(SideTone.Player, isPlayer: true),
        "enemy_nexus" => new NexusBubble(SideTone.Enemy, isPlayer: false),
        "player_tower" => new TowerBubble(SideTone.Player),
        "enemy_tower" => new TowerBubble(SideTone.Enemy),
        "enemy_fort" => new FortBubble(SideTone.Enemy),
        "player_pawn" => new MobBubble(SideTone.Player),
        "enemy_pawn" => new MobBubble(SideTone.Enemy),
        "derelict" => new DrelictBubble(),
        "card_preview" => new CardPreviewTextBubble(),
        "capture" => new CaptureEffectBubble(),
        "no_energy" => new DestroyEffectBubble(),
        "mana" => new ResourceChangeBubble(ChangeResourceEnum.Mana, "mana_drop", Colors.Mana),
        "food" => new ResourceChangeBubble(ChangeResourceEnum.Food, "capacity", Colors.Cream),
        "capacity_up" => new ResourceChangeBubble(ChangeResourceEnum.Capability, "capacity", Colors.Growth),
        "capacity_down" => new ResourceChangeBubble(ChangeResourceEnum.Capability, "capacity", Colors.Short),
        "player_score" => new PlayerScoreEffectBubble(),
        _ => null,
    };
}
