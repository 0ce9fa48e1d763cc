/*
 * Keeps what the current match has on each cell: turf, obstacles, entities, the preview of a card,
 * the fog and the players' areas. Reinitialize replaces all of these together, with one low corner
 * and one size, so a cell means the same in each; it has to run before anything of a new match is
 * added. Obstacles and entities have separate grids, so a cell can hold one of both. Areas are
 * left to BuildAreas and sight to FogMap, while this class triggers the events for revealed cells
 * and for UpdateBlockArea.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Combat.Paths;
using Halden.Common;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Maps;

/// <summary>What lies on each cell of the current match. Each match begins with empty grids.</summary>
public sealed partial class MapController : IDefaultBindGlobal
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

    Map<ITurf> turf = null!;
    Map<IObstacle> obstacles = null!;
    Map<IEntity> entities = null!;
    Map<int> previewArea = null!;
    FogMap fog = null!;
    BuildAreas areas = null!;

    /// <summary>
    /// Fills the fields at once, so a lookup before the first match meets a grid and not null.
    /// </summary>
    public MapController() => Reinitialize([], default);

    public CellBox Bounds { get; private set; }

    public void Reinitialize(IEnumerable<PlayerId> playerIds, CellBox bounds)
    {
        Bounds = bounds;
        // One layer means one item per cell: a second AddItem on a cell throws, while SetItem
        // replaces the first.
        var size = new Int3(bounds.Width, bounds.Height, 1);
        turf = new(bounds.Low, size);
        obstacles = new(bounds.Low, size);
        entities = new(bounds.Low, size);
        previewArea = new(bounds.Low, size);
        fog = new(bounds.Low, size);
        areas = new(playerIds, bounds.Low, size);
    }

    public bool IsValidPosition(MapCell cell) => Bounds.Contains(cell);

    public ITurf? GetTurf(MapCell cell) => turf.GetItem(cell);
    public void AddTurf(ITurf item) => turf.AddItem(item.Cell, item);
    public void RemoveTurf(ITurf item) => turf.RemoveItem(item.Cell, item);

    /// <summary>Whether an obstacle can be added there.</summary>
    public bool IsFree(MapCell cell) => IsValidPosition(cell) && !obstacles.HasItem(cell);
    public bool IsObstacle(MapCell cell) => GetObstacle(cell) != null;
    /// <summary>
    /// An obstacle that blocks no movement is passed over here but still takes its slot, so on its
    /// cell IsObstacle and IsFree are both false.
    /// </summary>
    public IObstacle? GetObstacle(MapCell cell) => obstacles.GetItem(cell) is { BlockTypes: not MoveTypeEnum.None } found ? found : null;

    public void AddObstacle(IObstacle obstacle)
    {
        // The whole footprint must be free and on the map, as AddItem throws otherwise; IsFree
        // tells it beforehand for one cell.
        foreach (var cell in CellsOf(obstacle)) obstacles.AddItem(cell, obstacle);
    }

    public void RemoveObstacle(IObstacle obstacle)
    {
        // Cells that hold something else, or lie outside the map, are left alone.
        foreach (var cell in CellsOf(obstacle)) obstacles.RemoveItem(cell, obstacle);
    }

    public bool HasEntity(MapCell cell) => entities.HasItem(cell);
    public IEntity? GetEntity(MapCell cell) => entities.GetItem(cell);

    public void AddEntity(IEntity entity)
    {
        foreach (var cell in entity.GetPositions())
            if (IsValidPosition(cell)) entities.SetItem(cell, entity);
            else EngineConsole.LogError($"Invalid entity ({entity.EntityId}) position {cell} ({entity.Position})");
    }

    public void RemoveEntity(IEntity entity)
    {
        // The cells are asked of the entity anew, so they must be the same as when it was added. A
        // slot that another entity has taken over since keeps that one.
        foreach (var cell in entity.GetPositions()) entities.RemoveItem(cell, entity);
    }

    /// <summary>Marks where a card that is being placed would keep the ground free.</summary>
    public void ChangePreviewArea(IEnumerable<MapCell> cells, bool blocked)
    {
        // Cells outside are skipped because SetItem would throw for them. A cell marked twice
        // keeps the later mark.
        foreach (var cell in cells)
            if (IsValidPosition(cell)) previewArea.SetItem(cell, blocked ? -1 : 1);
    }

    /// <summary>
    /// Only a mark of -1 blocks; an unmarked cell holds 0, and a cell outside the map also reads as
    /// 0.
    /// </summary>
    public bool IsPreviewAreaBlock(MapCell cell) => previewArea.GetItem(cell) < 0;

    public bool IsBuildArea(PlayerId playerId, MapCell cell) => areas.IsBuildArea(playerId, cell);
    public IEnumerable<MapCell> GetBuildArea(PlayerId playerId) => areas.GetBuildArea(playerId);
    public void ExpandBuildArea(IBuildArea area) => areas.ExpandBuildArea(area);
    public void ShrinkBuildArea(IBuildArea area) => areas.ShrinkBuildArea(area);
    public void ExpandBuildArea(PlayerId playerId, IBuildArea area) => areas.ExpandBuildArea(playerId, area);
    public void ShrinkBuildArea(PlayerId playerId, IBuildArea area) => areas.ShrinkBuildArea(playerId, area);
    /// <summary>
    /// Changes the area of this one player and, unlike UpdateBlockArea, triggers no event here.
    /// </summary>
    public void ExpandBlockArea(PlayerId playerId, IEnumerable<MapCell> cells) => areas.UpdateBlockArea(cells, true, [playerId]);
    public void ShrinkBlockArea(PlayerId playerId, IEnumerable<MapCell> cells) => areas.UpdateBlockArea(cells, false, [playerId]);
    public Map<int> GetBuildAreaOrThrow(PlayerId playerId) => areas.GetBuildAreaOrThrow(playerId);
    public Map<int> GetBlockAreaOrThrow(PlayerId playerId) => areas.GetBlockAreaOrThrow(playerId);
    public void ExpandBlockArea(IBuildArea area) => areas.ExpandBlockArea(area);
    public void ShrinkBlockArea(IBuildArea area) => areas.ShrinkBlockArea(area);

    public void UpdateBlockArea(IReadOnlyCollection<MapCell> cells, bool isBlock, IEnumerable<PlayerId> affectedPlayers)
    {
        areas.UpdateBlockArea(cells, isBlock, affectedPlayers);
        // Comes after the change, so that a listener asking for the areas gets the new ones.
        eventDispatcher.Trigger<OnTowerBuildAreaChanged>();
    }

    public bool IsVisible(MapCell cell) => fog.IsVisible(cell);

    public void SetVisibleTile(MapCell cell)
    {
        fog.SetVisibleTile(cell);
        // Goes out without a look at whether the cell was visible before, so listeners may get the
        // same cell again.
        eventDispatcher.Trigger(new OnUnFogTiles([cell]));
    }

    /// <summary>Reveals a disc around the cell.</summary>
    public void SetVisibleFrom(MapCell cell, int radius)
    {
        eventDispatcher.Trigger(new OnUnFogTiles(fog.SetVisibleFrom(cell, radius)));
    }

    /// <summary>The share of the map that the local player has seen. What a rock or tree covers does not count.</summary>
    public float GetExploredArea() => fog.GetExploredArea(cell => !IsObstacle(cell) || HasEntity(cell));

    /// <summary>
    /// Adding and removing both take their cells from here, so a sized obstacle frees the same
    /// footprint that it filled; any other has only its own cell.
    /// </summary>
    static IEnumerable<MapCell> CellsOf(IObstacle obstacle) => obstacle is ISizeable body ? body.GetPositions() : [obstacle.Cell];
}
