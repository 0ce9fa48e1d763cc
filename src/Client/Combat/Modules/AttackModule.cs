using Halden.Combat.Parts;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>Attacks of a tower or unit. The server chooses targets and times; radii are in physics cells.</summary>
public class AttackModule : MoveModule, IAttacker, ICustomData
{
    [DataName("aggression_radius")] public float AggressionRadius { get; init; } = 5;
    [DataName("attack_radius")] public float AttackRadius { get; init; } = 2;
    [DataName("fire_rate")] public float FireRate { get; set; } = 1;
    [DataName("friendly_fire")] public bool FriendlyFire { get; init; }
    [DataName("always_new_target")] public bool AlwaysNewTarget { get; init; }
    [DataName("always_new_target_stop_time")] public float AlwaysNewTargetStopTime { get; init; }
    [DataName("use_prediction")] public bool UsePrediction { get; init; }
    [DataName("use_fog")] public bool UseFog { get; init; }
    [DataName("available_targets")] public TargetTypeEnum AvailableTargets { get; init; } = TargetTypeEnum.All;
    [DataName("available_targets_move_type")] public MoveTypeEnum AvailableTargetsMoveType { get; init; } = MoveTypeEnum.Ground | MoveTypeEnum.Air;
    [DataName("priority_type")] public TargetTypeEnum PriorityType { get; init; }
    [DataName("attack_type")] public AttackTypeEnum AttackType { get; init; }
    [DataName("blind_radius")] public float BlindRadius { get; init; }
    [DataName("charges")] public int Charges { get; init; } = 1;
    [DataName("charges_type")] public ChargesTypeEnum ChargesType { get; init; }
    [DataName("charges_delay")] public float ChargesDelay { get; init; }
    [DataName("delay_before_attack")] public float DelayBeforeAttack { get; init; }
    [DataName("look_time")] public float LookTime { get; init; }
    [DataName("ignore_target_after_attack_time")] public float IgnoreTargetAfterAttackTime { get; init; }
    [DataName("parts", Ignore = true)] public List<Part> AttackParts { get; private set; } = [];
    [DataName("self_parts", Ignore = true)] public List<Part> EndSelfParts { get; private set; } = [];

    public virtual IEnumerable<float> GetDamage(int level) =>
        AttackParts.OfType<IDamagePart>().Select(part => part.GetDamage(level));

    public virtual void Parse(DataParser parser, JToken token)
    {
        AttackParts = parser.ParseListWithType<Part>(token, "parts");
        if (token["self_parts"] != null) EndSelfParts = parser.ParseListWithType<Part>(token, "self_parts");
    }
}
