using Engine;
using Halden.Combat.Modules;
using Halden.Combat.Parts;
using Halden.Match.Handlers;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Energy;

/// <summary>Shows the healing of its tower, on those healed and on itself.</summary>
public sealed class HealEnergyModule : PartModule, ICustomData
{
    [ZInject] readonly NetworkEventsStorage networkEventsStorage = null!;

    [DataName("parts", Ignore = true)] public List<Part> Parts { get; private set; } = [];
    [DataName("self_parts", Ignore = true)] public List<Part> SelfParts { get; private set; } = [];

    public override ModuleUpdateMode UpdateMode => ModuleUpdateMode.EveryFrame;

    public void Parse(DataParser parser, JToken token)
    {
        Parts = parser.ParseListWithType<Part>(token, "parts");
        SelfParts = ParseOptional(parser, token, "self_parts");
    }

    /// <summary>Runs the parts on each entity that was healed, but the tower's own parts only once.</summary>
    public override void Think(float dt)
    {
        bool hasHealed = false;
        while (networkEventsStorage.PopHeal(Parent.EntityId, out var heal))
        {
            Run(Parts, heal.Entity);
            hasHealed = true;
        }
        if (hasHealed) Run(SelfParts, Parent);
    }
}
