/*
 * Receives one tower record from the data files. The attributes map plain values to their keys,
 * while Parse fills the modules, which are built by type. TowerModel wraps the record and reads
 * most values straight through it, so a change here shows in every model made from it.
 */
using System.Numerics;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Common;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Data.Cards;

/// <summary>A tower as the data files write it.</summary>
public sealed class CardData : IData, ICustomData
{
    [DataName("id")] public CardId id;
    [DataName("icon")] public string icon = "";
    [DataName("video")] public string? video;
    /// <summary>In physics cells.</summary>
    [DataName("physical_collider_radius")] public float physicalRadius;
    [DataName("not_playable")] public bool notPlayable;
    [DataName("additional_type")] public EntityTypeEnum additionalType;
    [DataName("rarity")] public CardRarityEnum rarity;
    [DataName("block_types")] public MoveTypeEnum blockTypes;
    /// <summary>
    /// Starts at 1, and TowerModel clamps it to 1 to 100, so read the side from there.
    /// </summary>
    [DataName("required_mana")] public int requiredMana;
    /// <summary>Side of the footprint in map cells.</summary>
    [DataName("size")] public int size = 1;
    [DataName("hide_attack_radius")] public bool hideAttackRadius;
    [DataName("preview_offset")] public Vector3 previewOffset;
    [DataName("preview_rotation")] public Vector3 previewRotation;
    [DataName("preview_scale")] public Vector3 previewScale = Vector3.One;
    [DataName("properties")] public EntityPropertyBlock propertyBlock = new();
    /// <summary>
    /// Marked as ignored because Parse reads the same key.
    /// </summary>
    [DataName("modules", Ignore = true)] public List<IModule> modules = [];
    [DataName("card_tag")] public CardTag tag;
    [DataName("reqs")] public RequirementData[] reqs = [];

    public void Parse(DataParser parser, JToken token) => modules = parser.ParseListWithType<IModule>(token, "modules");
}
