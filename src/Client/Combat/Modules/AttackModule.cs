/*
 * Keeps the current target, moves its entity until that target is in reach, and runs the attack
 * parts when StartAttack is called. SetTarget is the one place where the target changes, and it
 * resets the state tied to the old one. Think drops targets that no longer qualify and chooses
 * between walking and standing. StartAttack hands over to CreateAttack or CreateVolleyAttack,
 * which run on across frames while the target may change, so they work with the target they were
 * given and check their entity again after waiting.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Parts;
using Halden.Combat.Registry;
using Halden.Common;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Utils;

namespace Halden.Combat.Modules;

/// <summary>Attacks of a tower or unit. The server chooses targets and times; radii are in physics cells.</summary>
public class AttackModule : MoveModule, IAttacker, ICustomData
{
    /// <summary>
    /// While a tower is still turning, lookTarget is null although currentTarget is set.
    /// </summary>
    IVictim? currentTarget, lookTarget;
    /// <summary>
    /// Set by Think when the target is in reach and cleared by SetTarget, so the steps on arrival
    /// aren't repeated every frame.
    /// </summary>
    bool targetInAttackRadius;
    float[] overrideDamages = [];

    [DataName("aggression_radius")] public float AggressionRadius { get; init; } = 5;
    [DataName("attack_radius")] public float AttackRadius { get; init; } = 2;
    [DataName("fire_rate")] public float FireRate { get; set; } = 1;
    [DataName("friendly_fire")] public bool FriendlyFire { get; init; }
    [DataName("always_new_target")] public bool AlwaysNewTarget { get; init; }
    [DataName("always_new_target_stop_time")] public float AlwaysNewTargetStopTime { get; init; }
    [DataName("use_prediction")] public bool UsePrediction { get; init; }
    [DataName("use_fog")] public bool UseFog { get; init; }
    [DataName("available_targets")] public TargetTypeEnum AvailableTargets { get; init; } = TargetTypeEnum.All;
    [DataName("available_targets_move_type"), EnumFlags(ignoreFirst: true)]
    public MoveTypeEnum AvailableTargetsMoveType { get; init; } = MoveTypeEnum.Ground | MoveTypeEnum.Air;
    [DataName("priority_type")] public TargetTypeEnum PriorityType { get; init; }
    [DataName("attack_type")] public AttackTypeEnum AttackType { get; init; }
    [DataName("blind_radius")] public float BlindRadius { get; init; }
    /// <summary>
    /// Clamped so that a volley has at least one shot: 0 becomes 1, and 250 becomes 100.
    /// </summary>
    [DataName("charges")] public int Charges { get; init => field = Math.Clamp(value, 1, 100); } = 1;
    [DataName("charges_type")] public ChargesTypeEnum ChargesType { get; init; }
    [DataName("charges_delay")] public float ChargesDelay { get; init; }
    [DataName("delay_before_attack")] public float DelayBeforeAttack { get; init; }
    [DataName("look_time")] public float LookTime { get; init; }
    [DataName("ignore_target_after_attack_time")] public float IgnoreTargetAfterAttackTime { get; init; }
    [DataName("parts", Ignore = true)] public List<Part> AttackParts { get; private set; } = [];
    [DataName("self_parts", Ignore = true)] public List<Part> EndSelfParts { get; private set; } = [];

    public int AttackCount { get; private set; }
    public EntityId LastTarget { get; private set; }
    /// <summary>
    /// Starts again at 0 whenever a target is set that differs from the current one, even if it is
    /// the same victim after a drop to null. Dropping the target keeps the count.
    /// </summary>
    public int LastTargetAttackCount { get; private set; }
    public SceneObject? Muzzle { get; set; }

    public IVictim? GetTarget() => currentTarget;
    /// <summary>What its tower has turned to, and follows from then on.</summary>
    public IVictim? GetLookTarget() => lookTarget;

    public virtual void Parse(DataParser parser, JToken token)
    {
        AttackParts = parser.ParseListWithType<Part>(token, "parts");
        EndSelfParts = ParseOptional(parser, token, "self_parts");
    }

    /// <summary>
    /// Overrides are matched by position among the damage parts only, not among all parts. With
    /// overrides [12] and two damage parts, the first gives 12 and the second its own value for the
    /// level.
    /// </summary>
    public virtual IEnumerable<float> GetDamage(int level) =>
        AttackParts.OfType<IDamagePart>().Select((part, i) => i < overrideDamages.Length ? overrideDamages[i] : part.GetDamage(level));

    public void ChangeDamage(float[] damages) => overrideDamages = damages;
    public bool HasTargetInAggressionRadius() => HasTargetWithin(AggressionRadius);
    public bool HasTargetInAttackRadius() => HasTargetWithin(AttackRadius);

    public void SetTarget(IVictim? target)
    {
        // Setting the same target again must change nothing, or each repeated attack would reset
        // the count and restart the tower's turn.
        if (target == currentTarget) return;
        if (currentTarget is { IsAlive: false }) StopMove(ResetTargetStopTime);
        currentTarget = target;
        lookTarget = null;
        targetInAttackRadius = false;
        if (target != null)
        {
            LastTarget = target.Parent.EntityId;
            LastTargetAttackCount = 0;
            if (Parent.IsType(EntityTypeEnum.Tower)) TurnTo(target).Forget();
        }
        towerOrPawn.ResetAnimationTrigger("Attack");
        towerOrPawn.SetAnimationTrigger("ChangeTarget");
    }

    /// <summary>A unit that reaches its target drops its route; it walks again when the server gives it another.</summary>
    public override void Think(float dt)
    {
        if (!gameService.IsValidGame) return;
        // A target can change sides while it is being attacked; once it belongs to this entity's
        // player it is dropped like a dead one.
        if (currentTarget is { } target && (!target.IsAlive || target.Parent.PlayerId == Parent.PlayerId)) SetTarget(null);
        if (!HasTargetInAttackRadius())
        {
            base.Think(dt);
            return;
        }
        Wait(dt);
        if (targetInAttackRadius) return;
        targetInAttackRadius = true;
        // A pawn that stands already must keep the swing that it may have begun in this frame.
        if (HasPath) SetPath(path: null);
        if (Parent.IsType(EntityTypeEnum.Pawn)) Parent.LookAt(currentTarget!.Parent.GetLastPosition());
    }

    /// <summary>
    /// A null target only clears the current one. Otherwise the attack is started and not awaited,
    /// so this returns while its parts may still be running.
    /// </summary>
    public void StartAttack(IVictim? target)
    {
        SetTarget(target);
        if (target == null) return;
        if (Parent.IsType(EntityTypeEnum.Pawn) && HasTargetInAttackRadius()) Parent.LookAt(target.Parent.Position);
        switch (ChargesType)
        {
            case ChargesTypeEnum.OneByOne or ChargesTypeEnum.ParallelRecharge: CreateAttack(target).Forget(); break;
            case ChargesTypeEnum.Volley: CreateVolleyAttack(target).Forget(); break;
            default: throw new ArgumentOutOfRangeException(nameof(ChargesType), "Unknown charge type");
        }
        // Counted after the call, because CreateAttack runs up to its first await at once and must
        // still read 0 for the first attack on a target.
        AttackCount++;
        LastTargetAttackCount++;
    }

    /// <returns>Whether all its parts ran.</returns>
    async LightTask<bool> CreateAttack(IVictim target)
    {
        if (!gameService.IsValidGame) return false;
        // OneByOne waits before every attack, ParallelRecharge only before the first on a target.
        if (ChargesType == ChargesTypeEnum.OneByOne || LastTargetAttackCount == 0)
            await Engine.Wait.Lightly(DelayBeforeAttack, entityService.Life);
        // The entity may have ended during the wait.
        if (!Parent.IsValid) return false;
        // If this attack should kill, the target is given up before the parts run, which leaves
        // the entity free for another. The parts still hit the victim passed in.
        if (UsePrediction && GetDamage(Parent.Level).Sum() >= target.Health) SetTarget(null);
        var muzzleDelta = Parent.GetMuzzleDelta(Muzzle);
        // The parts on itself run only if all attack parts ran and the entity is still there.
        bool isWhole = await DoParts(AttackParts, target.Parent, muzzleDelta, entityService.Life)
            && Parent.IsValid
            && await DoParts(EndSelfParts, Parent, muzzleDelta, entityService.Life);
        FinishAttack();
        return isWhole;
    }

    /// <summary>Shots side by side, one every <see cref="ChargesDelay"/> seconds; without one all at once.</summary>
    async Task CreateVolleyAttack(IVictim target)
    {
        if (!gameService.IsValidGame) return;
        // Shots are timed from this fixed moment, so a late frame shortens the next wait instead
        // of delaying the rest. Called at 10 s with a delay of 0.5 and ChargesDelay 0.2, they are
        // due at 10.5, 10.7 and 10.9.
        double begin = clock.Scaled + DelayBeforeAttack;
        await Engine.Wait.Lightly(DelayBeforeAttack, entityService.Life);
        if (!Parent.IsValid) return;
        var muzzleDelta = Parent.GetMuzzleDelta(Muzzle);
        var shots = new Task[Charges];
        for (int i = 0; i < shots.Length; i++)
        {
            await Engine.Wait.Lightly(begin + i * ChargesDelay - clock.Scaled, entityService.Life);
            // Not awaited here, so a slow shot doesn't hold up the next; the parts on itself wait
            // for them all.
            shots[i] = DoParts(AttackParts, target.Parent, muzzleDelta, entityService.Life).AsTask();
        }
        await Task.WhenAll(shots);
        if (Parent.IsValid) DoParts(EndSelfParts, Parent, muzzleDelta, entityService.Life).Forget();
        FinishAttack();
    }

    void FinishAttack()
    {
        // Also leaves when prediction has already dropped the target, so no stop follows then.
        if (currentTarget is not { IsAlive: true } || !AlwaysNewTarget || AlwaysNewTargetStopTime <= 0) return;
        StopMove(AlwaysNewTargetStopTime);
        if (IgnoreTargetAfterAttackTime > 0) SetTarget(null);
    }

    async Task TurnTo(IVictim target)
    {
        await Parent.DOLookAt(target.Parent, LookTime);
        // The target may have changed during the turn, and a finished turn must not bring back an
        // old one.
        if (currentTarget == target) lookTarget = target;
    }

    /// <summary>
    /// Without a living target this is false for any radius.
    /// </summary>
    bool HasTargetWithin(float radius) =>
        currentTarget is { IsAlive: true } target && MathUtils.InReach(Parent.PhysicPosition, target.Parent, radius);
}
