/*
 * Moves a pooled view along the nodes of a package's path. A factory spawns the view and hands it
 * the package through OnSpawned; each Tick turns the time travelled into a distance, and Move
 * turns that into a place on the path. At the end the consumer is told of an arrival, the callback
 * hears either result, and Dispose returns the view to the factory it came from.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Art;
using Halden.Art.Effects;
using Halden.Combat.Buffs;
using Halden.Combat.Entities;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Ui.Pools;

namespace Halden.Combat.Energy;

/// <summary>
/// Shows energy on its way. Nothing changes when it arrives: what is built becomes active by the server's word.
/// </summary>
public abstract class EnergyPackageBehaviour(FactionEnum side) : Component, ITickable, IDisposable
{
    [ZInject] readonly BuffController buffController = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly GameSettings settings = null!;

    EnergyPackage? package;
    Factory? pool;
    IEntity? consumerEntity;
    float seconds;

    /// <summary>
    /// Sets all state anew, because the view may have served another package. It starts at the
    /// provider, so it is not seen where the last one ended.
    /// </summary>
    public void OnSpawned(EnergyPackage package, Factory pool)
    {
        this.package = package;
        this.pool = pool;
        consumerEntity = entityService.GetEntity(package.Consumer.EntityId);
        seconds = 0;
        Object.Pose.Position = Raise(package.Provider.Position);
    }

    public void OnDespawned()
    {
        package = null;
        pool = null;
        consumerEntity = null;
    }

    /// <summary>Goes back to its pool.</summary>
    public void Dispose()
    {
        // Must come before OnDespawned, which clears the pool. After that a second Dispose returns
        // nothing.
        pool?.Despawn(this);
        OnDespawned();
        GC.SuppressFinalize(this);
    }

    public void Tick()
    {
        if (package == null) return;
        // Freezing stops only the time. Move still runs below, so a frozen package can end when
        // its way breaks.
        if (package.PackageOwnerId is not { } owner || !buffController.IsFreeze(owner)) seconds += clock.Delta;
        if (Move(package.Path.Points, package.GetDistance(seconds)) is not { } hasArrived) return;
        if (hasArrived) package.Consumer.ConsumeEnergy();
        package.Callback?.Invoke(hasArrived);
        // Comes last, because it clears the package that the lines above read.
        Dispose();
    }

    protected override void Created() => Object.Add(new Parcel()).Look.Side = Helper.GetColor(side, settings);

    /// <returns>Whether it has arrived; null while it is on its way.</returns>
    bool? Move(IEnergyNode[] nodes, float distance)
    {
        // Walks the legs from the start each time, using up the distance. With legs of 100 and 50,
        // a distance of 120 leaves 20 for the second leg, so the view stands at 0.4 of it; at 150
        // nothing is left to travel and it has arrived. A path of fewer than two nodes arrives at
        // once.
        for (int next = 1; next < nodes.Length; next++)
        {
            IEnergyNode from = nodes[next - 1], to = nodes[next];
            // Checks the legs already passed and the current one, but not those ahead. So a node
            // lost behind the package ends it too.
            if (!from.IsValidNode || !to.IsValidNode || !Helper.IsValidEntity(consumerEntity)) return false;
            float length = Vector2.Distance(from.Position, to.Position);
            // A leg of length zero fails this test and is passed over, so the division below never
            // meets a zero.
            if (distance < length)
            {
                Object.Pose.Position = Raise(Vector2.Lerp(from.Position, to.Position, distance / length));
                Object.Pose.LookAt(Raise(to.Position));
                return null;
            }
            distance -= length;
        }
        return true;
    }

    static Vector3 Raise(Vector2 point) => new(point.X, Heights.Package, point.Y);

    /// <summary>Sends the packages of the local player.</summary>
    public class Factory(Scope container) : BaseBlueprintPool<EnergyPackageBehaviour>(container)
    {
        protected override SceneObject? Parent => Helper.FindSceneObject("energy", create: true);
        protected virtual string Blueprint => "player_energy_package";

        public EnergyPackageBehaviour Create(EnergyPackage package)
        {
            var view = Spawn(Blueprint);
            view.OnSpawned(package, this);
            return view;
        }
    }

    public sealed class EnemyFactory(Scope container) : Factory(container)
    {
        protected override string Blueprint => "enemy_energy_package";
    }

    public sealed class CaptureFactory(Scope container) : Factory(container)
    {
        protected override string Blueprint => "capture_energy_package";
    }
}

[Template("player_energy_package")]
public sealed class PlayerEnergyPackage() : EnergyPackageBehaviour(FactionEnum.Player);

[Template("enemy_energy_package")]
public sealed class EnemyEnergyPackage() : EnergyPackageBehaviour(FactionEnum.Enemy);

[Template("capture_energy_package")]
public sealed class CaptureEnergyPackage() : EnergyPackageBehaviour(FactionEnum.Neutral);
