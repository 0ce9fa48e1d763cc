using Halden.Combat.Parts;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>An attack without target tracking: it runs its parts against whatever it is given.</summary>
public class AttackSimpleModule : BaseModule, ICustomData
{
    [DataName("attack_radius")] public float AttackRadius { get; init; } = 2;
    [DataName("available_targets")] public TargetTypeEnum AvailableTargets { get; init; } = TargetTypeEnum.All;
    [DataName("available_targets_move_type")] public MoveTypeEnum AvailableTargetsMoveType { get; init; } = MoveTypeEnum.Ground | MoveTypeEnum.Air;
    [DataName("priority_type")] public TargetTypeEnum PriorityType { get; init; }
    [DataName("blind_radius")] public float BlindRadius { get; init; }
    [DataName("delay_before_attack")] public float DelayBeforeAttack { get; init; }
    [DataName("parts", Ignore = true)] public List<Part> AttackParts { get; private set; } = [];
    [DataName("self_parts", Ignore = true)] public List<Part> EndSelfParts { get; private set; } = [];

    public void Parse(DataParser parser, JToken token)
    {
        AttackParts = parser.ParseListWithType<Part>(token, "parts");
        if (token["self_parts"] != null) EndSelfParts = parser.ParseListWithType<Part>(token, "self_parts");
    }
}
