using System.Numerics;

namespace Halden.Combat.Entities;

public interface IPawn : ITowerOrPawn
{
    /// <summary>The room that it takes among the units of its player.</summary>
    int Capacity { get; set; }
    /// <summary>-1 for none.</summary>
    int SpawnModuleWave { get; }

    /// <summary>It stands there at once; its picture follows softly, whatever the speed of the game.</summary>
    void SlideTo(Vector2 position, float seconds);
}
