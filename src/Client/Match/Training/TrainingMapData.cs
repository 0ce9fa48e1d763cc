/*
 * Turns the entities of a training board into a record that can be saved, and that record back
 * into presets for building. The constructor takes the snapshot and links each tower to its parent
 * by position, because no entity id is stored. GetPresets reverses this and passes the place in
 * the array on as the order. Fits walks the same presets against a map, and TrainingPresenter
 * calls it before it announces a loaded board.
 */
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data.Cards;
using Quillfen.Stratum.Data;

namespace Halden.Match.Training;

/// <summary>A saved board of the training. Its towers are in the order in which they were built, so each follows its parent.</summary>
public sealed class TrainingMapData : IData
{
    [DataName("name")] public string name = "";
    [DataName("map_id")] public string mapId = "";
    [DataName("entities")] public EntityInfo[] entities = [];

    /// <summary>
    /// Declaring the other constructor removes the implicit one, so this keeps a way to start from
    /// the field defaults.
    /// </summary>
    public TrainingMapData() { }

    public TrainingMapData(string name, string mapId, IReadOnlyCollection<IEntity> board, GameService gameService)
    {
        this.name = name;
        this.mapId = mapId;
        entities = [.. board.Select(entity => new EntityInfo
        {
            position = FirstCell(entity),
            parentPosition = FirstCell(board.FirstOrDefault(other => other.EntityId == entity.ParentId) ?? entity),
            cardId = entity.SourceId,
            faction = Helper.GetPlayerFaction(gameService, entity.PlayerId),
            isNexus = entity.IsType(EntityTypeEnum.Nexus),
        })];
    }

    public IEnumerable<EntityTileInfo> GetPresets() => entities.Select((entity, order) =>
        new EntityTileInfo(entity.faction, ToCell(entity.position), entity.cardId, entity.isNexus, order)
        {
            ParentPosition = entity.parentPosition == entity.position ? null : ToCell(entity.parentPosition),
        });

    /// <summary>Whether it can be built on that map as it is today: known towers on free ground, and the map's own nexuses.</summary>
    public bool Fits(MapModel map, CardService cardService)
    {
        // Starts with the obstacles and grows by each accepted footprint, so one set catches both
        // kinds of collision.
        var taken = map.Obstacles.Select(obstacle => obstacle.Cell).ToHashSet();
        var owners = new Dictionary<MapCell, FactionEnum>();
        EntityTileInfo[] presets = [.. GetPresets()];
        foreach (var preset in presets)
        {
            if (CardId.IsNullOrEmpty(preset.CardId) || cardService.GetCardSync(preset.CardId) is not TowerModel tower) return false;
            bool isPlayed = tower.Playable && preset.Faction is FactionEnum.Player or FactionEnum.Enemy;
            // A card that can't be played, or one of another faction, passes only if the map
            // itself has an entity with that card and faction.
            if (!isPlayed && !Array.Exists(map.Entities, own => own.CardId == preset.CardId && own.Faction == preset.Faction)) return false;
            // Add returns false for a cell already in the set: if one tower covers (2, 3), a later
            // one touching (2, 3) makes the board unfit.
            if (!Helper.GetPositionsFromSize(preset.Position, tower.Size).All(cell => Map.Grid.Contains(cell) && taken.Add(cell))) return false;
            // The parent must have been accepted earlier in the loop and be of the same faction,
            // so reordering the entities can make a good board fail.
            if (preset.ParentPosition is { } parent && !owners.Contains(new(parent, preset.Faction))) return false;
            owners[preset.Position] = preset.Faction;
        }
        // Compared as sets: order is ignored, but a missing, extra or moved nexus fails.
        return Nexuses(presets).SetEquals(Nexuses(map.Entities));
    }

    static HashSet<(FactionEnum, MapCell, CardId)> Nexuses(EntityTileInfo[] presets) =>
        [.. presets.Where(preset => preset.IsNexus).Select(nexus => (nexus.Faction, nexus.Position, nexus.CardId))];

    static Int2 FirstCell(IEntity entity)
    {
        var cell = entity.GetPositions().First();
        return new(cell.X, cell.Y);
    }

    static MapCell ToCell(Int2 position) => new(position.X, position.Y);

    public sealed class EntityInfo : IData
    {
        /// <summary>The lowest cell of its footprint.</summary>
        [DataName("position")] public Int2 position;
        /// <summary>The position of the tower that feeds this one; its own when none does.</summary>
        [DataName("parent_position")] public Int2 parentPosition;
        [DataName("card_id")] public CardId cardId;
        [DataName("faction")] public FactionEnum faction;
        [DataName("is_nexus")] public bool isNexus;
    }
}
