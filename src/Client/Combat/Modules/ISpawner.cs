using Halden.Combat.Entities;

namespace Halden.Combat.Modules;

public interface ISpawner
{
    string PawnId { get; }
    /// <summary>Units of one group.</summary>
    int Amount { get; }
    float StartDelay { get; }
    /// <summary>Seconds between groups.</summary>
    float Delay { get; }
    /// <summary>Seconds between the units of a group.</summary>
    float Interval { get; }

    /// <summary>One of its units has come.</summary>
    void RegisterEntity(IEntity entity);
    void SetFreeze(bool freeze);
    /// <summary>From 0 to 1, when the next unit is due.</summary>
    float GetProgress();
}
