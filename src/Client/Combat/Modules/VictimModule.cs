/*
 * Keeps an entity's health and reports what happens to it. Initialize fills it to the maximum for
 * the entity's level, TakeDamage lowers it, and Dispose sets it to 0, so that IsAlive turns false.
 * TakeDamage and the Health setter both call CheckNexusState, which announces a nexus's state only
 * when it differs from the last one.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Parts;
using Halden.Common;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Modules;

/// <summary>The health of a tower or unit. The server decides it.</summary>
public sealed class VictimModule : PartModule, IVictim, ICustomData
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

    [DataName("max_health")] LevelData maxHealth = 100;
    [DataName("health")] float health = 100;
    int lastNexusState;

    [DataName("priority")] public int Priority { get; init; }
    [DataName("is_show_health_bar")] public bool IsShowHealthBar { get; init; } = true;
    [DataName("god_mode_multiplier")] public float GodModeMultiplier { get; init; } = 1;
    [DataName("damage_parts", Ignore = true)] public List<Part> DamageParts { get; private set; } = [];

    public bool IsAlive => health > 0;
    public bool ShowHealthBar => IsShowHealthBar && IsAlive;
    public float DamageMultiplier { get; set; } = 1;
    /// <summary>
    /// Without a parent the level counts as 0.
    /// </summary>
    public float MaxHealth => GetMaxHealth(Parent?.Level ?? 0);
    public float GetMaxHealth(int level) => maxHealth.GetValue(level);

    public float Health
    {
        get => health;
        set
        {
            health = value;
            CheckNexusState();
        }
    }

    public void Parse(DataParser parser, JToken token) => DamageParts = ParseOptional(parser, token, "damage_parts");

    public override void Initialize(IEntity parent) => health = MaxHealth;
    public override void Dispose() => health = 0;
    public void ChangeMaxHealth(float value) => maxHealth.Override(value);

    public void TakeDamage(IEntity? source, float amount)
    {
        health -= amount;
        eventDispatcher.Trigger(new OnDamageTaken(Parent));
        CheckNexusState();
        // The parts run only if the parent has an attacker module and that has no target within
        // its radius.
        if (DamageParts.Count > 0 && Parent.GetModuleComponent<IAttacker>() is { } attacker && !attacker.HasTargetInAttackRadius()) Run(DamageParts, Parent);
    }

    /// <summary>
    /// ChangeMaxHealth writes into the LevelData object itself, so each entity needs its own.
    /// </summary>
    protected override void Detach() => maxHealth = maxHealth.Copy();

    void CheckNexusState()
    {
        if (!Parent.IsType(EntityTypeEnum.Nexus)) return;
        // Subtracts the thirds of health that are left, rounded up: 50 of 100 gives 0.5 /
        // 0.33333334 = 1.5, so 2 are taken off. The divisor is slightly more than a third, which
        // keeps full health at 3 instead of 4.
        int state = Constants.maxNexusStates - (int)MathF.Ceiling(Math.Clamp(health / Math.Max(MaxHealth, 1), 0, 1) / 0.33333334f);
        if (state == lastNexusState) return;
        lastNexusState = state;
        EngineConsole.Log($"Nexus {Parent.EntityId} state changed to {state}");
        eventDispatcher.Trigger(new OnNexusStateChanged(Parent, state));
    }
}
