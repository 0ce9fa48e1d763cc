using System.Numerics;
using Halden.Combat.Energy;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>A neutral tower that joins the owner of the nearest tower around it.</summary>
public sealed class DerelictModule : BaseModule, IDerelict
{
    /// <summary>In build cells.</summary>
    [DataName("radius")] public int Radius { get; init; } = 1;

    /// <summary>
    /// The nearest tower; of several the oldest. Each player sees the map from his own end, and both must find the same.
    /// </summary>
    public static T? ChooseOwner<T>(Vector2 position, IEnumerable<T> towers) where T : class, IEnergyNode =>
        towers.MinBy(tower => (Vector2.DistanceSquared(tower.Position, position), tower.EntityId.Value));
}
