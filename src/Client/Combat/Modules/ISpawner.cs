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
}
