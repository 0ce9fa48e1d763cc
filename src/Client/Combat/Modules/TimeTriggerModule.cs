using Engine;
using Halden.Combat.Parts;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>Runs parts on its own entity on activation and then every <see cref="FireRate"/> seconds.</summary>
public sealed class TimeTriggerModule : PartModule, ICustomData
{
    [ZInject] readonly Clock clock = null!;

    double nextAttackTime;

    [DataName("fire_rate")] public float FireRate { get; init; }
    [DataName("parts", Ignore = true)] public List<Part> Parts { get; private set; } = [];

    public override ModuleUpdateMode UpdateMode => ModuleUpdateMode.EveryFrame;

    public void Parse(DataParser parser, JToken token) => Parts = parser.ParseListWithType<Part>(token, "parts");

    public override void Activate() => nextAttackTime = clock.Scaled;

    /// <summary>Runs the parts at most once a frame. What a long frame has missed follows in the next ones.</summary>
    public override void Think(float dt)
    {
        if (clock.Scaled < nextAttackTime) return;
        nextAttackTime += FireRate;
        Run(Parts, Parent);
    }
}
