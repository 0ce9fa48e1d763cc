/*
 * Places a mark on each free cell around its tower once, in Initialize, and afterwards only
 * recolours those same marks when the owner changes. The marks are shown with this module as their
 * holder, which lets Dispose hide them together. Cells that become free or blocked later don't
 * alter the set.
 */
using Engine;
using Halden.Art;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Views;
using Halden.Common;
using Halden.Match;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>Marks the cells around its tower in the colour of the side that has captured it.</summary>
public sealed class AreaSpritesModule : BaseModule
{
    [ZInject] readonly EffectFactory effectFactory = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;

    SceneObject[] marks = [];

    [DataName("radius")] public int Radius { get; init; } = 1;
    [DataName("blueprint")] public string BlueprintId { get; init; } = "cell_mark";
    [DataName("player_color")] public Rgba PlayerColor { get; init; }
    [DataName("enemy_color")] public Rgba EnemyColor { get; init; }
    [DataName("neutral_color")] public Rgba NeutralColor { get; init; }

    public override void Initialize(IEntity parent)
    {
        // The marks must exist first, because UpdateColor only walks the array. They begin in the
        // colour for no player, until OnOwnerChanged reads the real owner.
        CreateSprites();
        UpdateColor(Constants.noPlayer);
    }

    public override void OnOwnerChanged(PlayerId oldPlayerId, IEntity? newOwner) => UpdateColor(Parent.PlayerId);

    public override void Dispose() => effectFactory.Hide(this);

    void CreateSprites()
    {
        var centre = Map.WorldToCell(Parent.GetLastPosition());
        marks = [.. Helper.GetArea(centre, Radius, 0).Where(cell => cell != centre && IsFree(cell)).Select(Mark)];
    }

    /// <summary>
    /// The infinite duration leaves it to Dispose to end the mark.
    /// </summary>
    SceneObject Mark(MapCell cell) =>
        effectFactory.Show(BlueprintId, Map.CellToWorld(cell, Heights.Cell), float.PositiveInfinity, source: null, holder: this);

    /// <summary>
    /// An entity on the cell doesn't count as an obstacle here; only something fixed that blocks
    /// ground movement does. The position is checked first, so GetObstacle isn't asked about cells
    /// off the map.
    /// </summary>
    bool IsFree(MapCell cell) =>
        mapController.IsValidPosition(cell)
        && !(mapController.GetObstacle(cell) is { IsEntity: false } obstacle && obstacle.BlockTypes.HasFlag(MoveTypeEnum.Ground));

    void UpdateColor(PlayerId owner)
    {
        var color = Helper.GetPlayerFaction(gameService, owner) switch
        {
            FactionEnum.Player => PlayerColor,
            FactionEnum.Enemy => EnemyColor,
            _ => NeutralColor,
        };
        // The look is copied with only side, alpha and matter replaced, so its other values
        // survive. A mark without a Visual is skipped.
        foreach (var mark in marks)
            if (mark.Get<Visual>() is { } visual)
                visual.Look = visual.Look with { Side = new(color.R, color.G, color.B), Alpha = color.A, Matter = Matter.Decal };
    }
}
