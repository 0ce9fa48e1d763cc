/*
 * Runs one attack for each StartAttack call: an optional delay, then the attack parts on the given
 * entity, then the self parts on its own. It remembers no target and checks no range; the radius
 * and target filters are only offered as data to others. Nothing here makes one attack wait for
 * another, so calls in quick succession overlap.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Parts;
using Halden.Match;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Utils;

namespace Halden.Combat.Modules;

/// <summary>An attack without target tracking: it runs its parts against whatever it is given.</summary>
public class AttackSimpleModule : PartModule, ICustomData
{
    [ZInject] readonly GameService gameService = null!;

    [DataName("attack_radius")] public float AttackRadius { get; init; } = 2;
    [DataName("available_targets")] public TargetTypeEnum AvailableTargets { get; init; } = TargetTypeEnum.All;
    [DataName("available_targets_move_type"), EnumFlags(ignoreFirst: true)]
    public MoveTypeEnum AvailableTargetsMoveType { get; init; } = MoveTypeEnum.Ground | MoveTypeEnum.Air;
    [DataName("priority_type")] public TargetTypeEnum PriorityType { get; init; }
    [DataName("blind_radius")] public float BlindRadius { get; init; }
    [DataName("delay_before_attack")] public float DelayBeforeAttack { get; init; }
    [DataName("parts", Ignore = true)] public List<Part> AttackParts { get; private set; } = [];
    [DataName("self_parts", Ignore = true)] public List<Part> EndSelfParts { get; private set; } = [];

    public SceneObject? Muzzle { get; set; }

    public void Parse(DataParser parser, JToken token)
    {
        AttackParts = parser.ParseListWithType<Part>(token, "parts");
        EndSelfParts = ParseOptional(parser, token, "self_parts");
    }

    /// <summary>
    /// Returns before the attack is over, and the caller doesn't learn whether its parts ran.
    /// </summary>
    public void StartAttack(IEntity target) => CreateAttack(target).Forget();

    async Task CreateAttack(IEntity target)
    {
        if (!gameService.IsValidGame) return;
        if (DelayBeforeAttack > 0) await Wait.Seconds(DelayBeforeAttack, Timing.Scaled, entityService.Life);
        // Its own entity may have ended during the delay. The muzzle is read only after it, so the
        // shot starts from where the muzzle is then.
        if (!Parent.IsValid) return;
        var muzzleDelta = Parent.GetMuzzleDelta(Muzzle);
        // Attack parts that were cut short also cancel the self parts.
        if (await DoParts(AttackParts, target, muzzleDelta, entityService.Life) && Parent.IsValid)
            await DoParts(EndSelfParts, Parent, muzzleDelta, entityService.Life);
    }
}
