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
        IEntity[] living = [.. entityService.GetEntities(onlyValids: true)];
        int[] cells = new int[map.Entities.Length];
        for (int i = 0; i < living.Length; i++)
        {
            var middle = Map.WorldToCell(living[i].Position);
            cells[Map.GetIndex(new MapCell(middle.X - living[i].Size / 2, middle.Y - living[i].Size / 2))] = i + 1;
        }
        return new(map)
        {
            Camps = map.Camps ?? [],
            Entities = cells,
            EntityIds = Array.ConvertAll(living, entity => Describe(entity, Helper.GetPlayerFaction(gameService, entity.PlayerId))),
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
}
