using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Art.Effects;
using Halden.Combat.Buffs;

namespace Halden.Combat.Energy;

/// <summary>Shows energy on its way. Nothing changes when it arrives: what is built becomes active by the server's word.</summary>
[Template("energy_package")]
public sealed class EnergyPackageBehaviour : Component, ITickable
{
    [ZInject] readonly BuffController buffController = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EnergyPackagePool pool = null!;

    readonly Parcel parcel = new();
    EnergyPackage package = null!;
    float seconds;

    public EnergyPackageBehaviour() => Object.Add(parcel);

    public void Begin(EnergyPackage package, Vector3 side)
    {
        this.package = package;
        seconds = 0;
        parcel.Look.Side = side;
        Move();
    }

    public void Tick()
    {
        if (buffController.IsFreeze(package.OwnerId)) return;
        seconds += clock.Delta;
        Move();
    }

    void Move()
    {
        float left = package.GetDistance(seconds);
        for (int next = 1; next < package.Path.Points.Length; next++)
        {
            IEnergyNode from = package.Path.Points[next - 1], to = package.Path.Points[next];
            if (!from.IsValidNode || !to.IsValidNode)
            {
                End(false);
                return;
            }
            float length = Vector2.Distance(from.Position, to.Position);
            if (left < length)
            {
                var place = Vector2.Lerp(from.Position, to.Position, left / length);
                Object.Pose.Position = new(place.X, Heights.Package, place.Y);
                return;
            }
            left -= length;
        }
        End(true);
    }

    void End(bool hasArrived)
    {
        pool.Despawn(this);
        if (hasArrived) (package.Path.Points[^1] as IEnergyConsumer)?.ConsumeEnergy();
        package.Callback?.Invoke(hasArrived);
    }
}
