using Engine;
using Halden.Common;

namespace Halden.Combat.Modules;

public interface IAttacker
{
    float FireRate { get; set; }
    /// <summary>In physics cells, like <see cref="AggressionRadius"/>.</summary>
    float AttackRadius { get; }
    float AggressionRadius { get; }
    /// <summary>Attacks that it has begun.</summary>
    int AttackCount { get; }
    /// <summary>Kept when the target is dropped.</summary>
    EntityId LastTarget { get; }
    int LastTargetAttackCount { get; }
    /// <summary>Where its shots begin.</summary>
    SceneObject? Muzzle { get; set; }

    void SetTarget(IVictim? target);
    /// <summary>The damage of each damage part, in their order.</summary>
    IEnumerable<float> GetDamage(int level);
    bool HasTargetInAggressionRadius();
    bool HasTargetInAttackRadius();
    void StartAttack(IVictim? target);
    /// <summary>The server's own values, one for each damage part.</summary>
    void ChangeDamage(float[] damages);
}
