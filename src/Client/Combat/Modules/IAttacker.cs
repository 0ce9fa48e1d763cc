namespace Halden.Combat.Modules;

public interface IAttacker
{
    float FireRate { get; set; }
    /// <summary>In physics cells, like <see cref="AggressionRadius"/>.</summary>
    float AttackRadius { get; }
    float AggressionRadius { get; }

    /// <summary>The damage of each damage part, in their order.</summary>
    IEnumerable<float> GetDamage(int level);
}
