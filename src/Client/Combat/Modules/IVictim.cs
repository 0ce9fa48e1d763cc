/*
 * The contract through which an entity's health is read and changed: hits go through TakeDamage,
 * while Health can also be set outright.
 */
using Halden.Combat.Entities;

namespace Halden.Combat.Modules;

public interface IVictim
{
    IEntity Parent { get; }
    bool IsAlive { get; }
    float Health { get; set; }
    float MaxHealth { get; }
    int Priority { get; }
    /// <summary>Of the damage that it takes.</summary>
    float DamageMultiplier { get; set; }
    bool ShowHealthBar { get; }

    void TakeDamage(IEntity? source, float amount);
    void ChangeMaxHealth(float value);
}
