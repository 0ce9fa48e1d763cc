using Halden.Combat.Entities;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Match;

namespace Halden.Combat.Maps;

public sealed partial class MapData
{
    /// <summary>The map of the running match, with what lives on it now in place of what stood there at first.</summary>
    public static MapData CreateFromCurrent(EntityService entityService, GameService gameService)
    {
        var map = gameService.CurrentGame!.Level!.Map.GetData();
        int[] cells = new int[map.Entities.Length];
        var entries = new List<RuntimeInfo>();
        foreach (var entity in entityService.GetEntities(onlyValids: true))
        {
            var entry = new RuntimeInfo(entries.Count + 1, Describe(entity, Helper.GetPlayerFaction(gameService, entity.PlayerId)));
            var middle = Map.WorldToCell(entity.Position);
            cells[Map.GetIndex(new MapCell(middle.X - entity.Size / 2, middle.Y - entity.Size / 2))] = entry.Index;
            entries.Add(entry);
        }
        return new(map)
        {
            Camps = map.Camps ?? [],
            Entities = cells,
            EntityIds = [.. entries.Select(entry => entry.Data)],
        };
    }

    static EntityInfo Describe(IEntity entity, FactionEnum faction)
    {
        bool isNexus = entity.IsType(EntityTypeEnum.Nexus);
        return new()
        {
            Id = entity.SourceId,
            EntityId = entity.EntityId,
            ParentId = entity.ParentId,
            Faction = faction,
            IsNexus = isNexus,
            Order = isNexus ? 10 : entity.IsType(EntityTypeEnum.Derelict) ? 15 : 100,
        };
    }

    /// <summary>An entry of the table of entities while it is being written.</summary>
    /// <param name="Index">Counted from 1, as the cells name it.</param>
    public sealed record RuntimeInfo(int Index, EntityInfo Data)
    {
        public CardId SourceId => Data.Id;
        public FactionEnum Faction => Data.Faction;
    }
}
