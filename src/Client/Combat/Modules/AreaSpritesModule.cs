using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>Marks the cells around its tower in the colour of the side that holds it.</summary>
public sealed class AreaSpritesModule : BaseModule
{
    [DataName("radius")] public int Radius { get; init; } = 1;
    [DataName("blueprint")] public string? BlueprintId { get; init; }
    [DataName("player_color")] public Rgba PlayerColor { get; init; }
    [DataName("enemy_color")] public Rgba EnemyColor { get; init; }
    [DataName("neutral_color")] public Rgba NeutralColor { get; init; }
}
