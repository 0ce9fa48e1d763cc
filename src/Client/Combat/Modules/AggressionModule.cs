/*
 * Turns the attacker's two radius checks into one on/off state and acts only when that state
 * changes. Going on runs the start parts and applies the speed multiplier; going off runs the end
 * parts, sets the multiplier back to 1 and starts the cooldown. Think needs the attacker that
 * OnAllModulesInitialized looks up, while an entity without an IMovable just keeps its speed.
 */
using Engine;
using Halden.Combat.Parts;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>Runs parts, and may change the speed, while a target is in sight but not yet in reach.</summary>
public sealed class AggressionModule : PartModule, ICustomData
{
    [ZInject] readonly Clock clock = null!;

    IAttacker attacker = null!;
    IMovable? movable;
    bool isActiveLast;
    double nextAvailableTime;

    /// <summary>Seconds from the end of one aggression to the next.</summary>
    [DataName("cooldown")] public float Cooldown { get; init; }
    [DataName("start_parts", Ignore = true)] public List<Part> StartParts { get; private set; } = [];
    [DataName("end_parts", Ignore = true)] public List<Part> EndParts { get; private set; } = [];
    /// <summary>0 or less leaves the speed alone.</summary>
    [DataName("speed_multiplier")] public float SpeedMultiplier { get; init; } = -1;

    public override ModuleUpdateMode UpdateMode => ModuleUpdateMode.EveryFrame;

    public void Parse(DataParser parser, JToken token)
    {
        StartParts = ParseOptional(parser, token, "start_parts");
        EndParts = parser.ParseListWithType<Part>(token, "end_parts");
    }

    public override void OnAllModulesInitialized()
    {
        attacker = Parent.GetModuleComponent<IAttacker>() ?? throw new InvalidOperationException($"{this} needs an attacker");
        movable = Parent.GetModuleComponent<IMovable>();
    }

    public override void Think(float dt)
    {
        bool isActive = attacker.HasTargetInAggressionRadius() && !(isActiveLast && attacker.HasTargetInAttackRadius());
        // A start refused by the cooldown leaves isActiveLast false, so it is tried again every
        // frame. If an aggression ends at 10 s with a cooldown of 3, the next can begin at 13 s.
        if (isActive == isActiveLast || isActive && clock.Scaled < nextAvailableTime) return;
        isActiveLast = isActive;
        if (!isActive) nextAvailableTime = clock.Scaled + Cooldown;
        if (SpeedMultiplier > 0) movable?.SetSpeedMultiplier(isActive ? SpeedMultiplier : 1);
        Run(isActive ? StartParts : EndParts, Parent);
    }
}
