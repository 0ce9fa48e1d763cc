/*
 * Receives one unit record: the attributes map the plain values, and Parse builds the modules by
 * type, since their field is ignored by that mapping.
 */
using Halden.Combat.Modules;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Data.Catalogue;

/// <summary>A unit in the data files.</summary>
public sealed class PawnData : IData, ICustomData
{
    [DataName("id")] public string id = "";
    [DataName("physical_collider_radius")] public float physicalRadius;
    [DataName("capacity")] public int capacity;
    [DataName("modules", Ignore = true)] public List<IModule> modules = [];

    public void Parse(DataParser parser, JToken token) => modules = parser.ParseListWithType<IModule>(token, "modules");
}
