using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Maps;

/// <summary>
/// One battle map as the data files and the servers write it. The cell arrays run row by row; their numbers count the
/// entries of the id tables from 1, and 0 is nothing.
/// </summary>
public sealed partial class MapData : IData
{
    public MapData() { }

    /// <summary>A copy with arrays of its own; their entries, the camps and the reversed factions are shared.</summary>
    public MapData(MapData data)
    {
        MapId = data.MapId;
        IsPvP = data.IsPvP;
        Size = data.Size;
        Seed = data.Seed;
        FactionReverse = data.FactionReverse;
        Camps = data.Camps;
        TurfIds = [.. data.TurfIds];
        EntityIds = [.. data.EntityIds];
        Turf = [.. data.Turf];
        Entities = [.. data.Entities];
    }

    [DataName("map_id")] public string MapId { get; set; } = "";
    /// <summary>False for a survival map.</summary>
    [DataName("is_pvp")] public bool IsPvP { get; init; }
    [DataName("size")] public Int3 Size { get; init; }
    [DataName("turf_ids")] public TurfInfo[] TurfIds { get; init; } = [];
    [DataName("entity_ids")] public EntityInfo[] EntityIds { get; init; } = [];
    [DataName("reverted_coords")] public Dictionary<string, bool> FactionReverse { get; init; } = new() { ["0"] = false, ["1"] = false, ["2"] = true };
    [DataName("turf")] public int[] Turf { get; init; } = [];
    /// <summary>An entity is entered at the lowest cell of its footprint.</summary>
    [DataName("entities")] public int[] Entities { get; init; } = [];
    /// <summary>The towers' cells of each survival camp; the first one names the camp.</summary>
    [DataName("camps")] public List<int[]>? Camps { get; init; }
    [DataName("seed")] public int Seed { get; init; }

    public MapData Clone() => new(this);

    public sealed class TurfInfo : IData
    {
        /// <summary>Asset of the tile; a biome may put another in its place.</summary>
        [DataName("id")] public string Id { get; init; } = "";
        /// <summary>For the server; the client goes by the tile's definition.</summary>
        [DataName("block_types")] public MoveTypeEnum BlockTypes { get; init; }
    }

    public sealed class EntityInfo : IData
    {
        [DataName("id")] public CardId Id { get; init; }
        [DataName("uid")] public EntityId EntityId { get; init; }
        [DataName("faction")] public FactionEnum Faction { get; init; }
        [DataName("is_nexus")] public bool IsNexus { get; init; }
        /// <summary>Lower ones are created first.</summary>
        [DataName("order")] public int Order { get; init; }
        [DataName("parent")] public EntityId ParentId { get; init; }
    }
}
