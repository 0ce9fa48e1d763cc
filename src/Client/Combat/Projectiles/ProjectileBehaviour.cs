using Engine;

namespace Halden.Combat.Projectiles;

/// <summary>Flies its object from a muzzle to a target and gives it back to the pool, whatever has become of those who shot.</summary>
public sealed class ProjectileBehaviour : Component, ITickable
{
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly ProjectilePool pool = null!;

    ProjectileOptions flight;
    double beginTime;

    public void Fire(ProjectileOptions options)
    {
        flight = options;
        beginTime = clock.Scaled;
        Object.Pose.Position = options.Start;
        Object.Pose.LocalScale = options.Scale;
        Object.Pose.LookAt(options.End);
    }

    public void Tick()
    {
        float passed = (float)(clock.Scaled - beginTime);
        bool isDown = passed >= flight.Seconds;
        Object.Pose.Position = flight.GetPoint(isDown ? 1 : passed / flight.Seconds);
        if (isDown && flight.RestsQuietly)
            foreach (var particles in Object.GetBelow<Particles>()) particles.Stop();
        if (passed >= flight.Seconds + flight.RestSeconds) pool.Despawn(this);
    }
}
