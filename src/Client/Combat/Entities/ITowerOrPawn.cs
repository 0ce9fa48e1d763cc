using Halden.Combat.Modules;

namespace Halden.Combat.Entities;

public interface ITowerOrPawn : IEntity
{
    /// <summary>Seconds since it was made, whatever the speed of the game.</summary>
    float LifeTime { get; }

    void SetAnimationTrigger(string animation);
    void ResetAnimationTrigger(string animation);
    /// <summary>The slowest of all sources counts.</summary>
    void SetAnimatorSpeed(float value, object source);
    void ResetAnimatorSpeed(object source);

    /// <summary>A module that is off rests as if its entity were not active.</summary>
    void SwitchModule(IModule module, bool isOn);
}
