/*
 * Moves one shot and tells its caller when it arrives. Reinitialize places and turns the object,
 * then Fire notes the time and hands out the task that Tick ends on arrival. While no flight is
 * open, Tick leaves the object alone.
 */
using Engine;

namespace Halden.Combat.Projectiles;

/// <summary>Flies its object from a muzzle to a target.</summary>
public sealed class ProjectileBehaviour : Component, ITickable
{
    [ZInject] readonly Clock clock = null!;

    ProjectileOptions options;
    LightTaskSource<ProjectileBehaviour>? flight;
    double beginTime;

    public void Reinitialize(ProjectileOptions next)
    {
        Cancel();
        options = next;
        Object.Pose.Position = options.StartPosition;
        Object.Pose.LocalScale = options.Scale;
        Object.Pose.LookAt(options.EndPosition);
    }

    /// <summary>Ends on arrival; is cancelled when the projectile is used anew or destroyed before.</summary>
    public LightTask<ProjectileBehaviour> Fire()
    {
        Cancel();
        beginTime = clock.Scaled;
        flight = LightTaskSource<ProjectileBehaviour>.Rent();
        return flight.Task;
    }

    public void Tick()
    {
        if (flight == null) return;
        float passed = (float)(clock.Scaled - beginTime), seconds = options.Seconds;
        // At 0.5 of 2 seconds the progress is 0.25; a flight of 0 seconds gets 1 without a
        // division.
        Object.Pose.Position = options.Function(options.StartPosition, options.EndPosition, passed < seconds ? passed / seconds : 1);
        if (passed >= seconds) EndFlight()!.SetResult(this);
    }

    protected override void Destroyed() => Cancel();

    void Cancel() => EndFlight()?.SetException(new OperationCanceledException());

    /// <summary>
    /// Clears the field before the source is completed, so that a caller resumed by it can fire
    /// again.
    /// </summary>
    LightTaskSource<ProjectileBehaviour>? EndFlight()
    {
        var ended = flight;
        flight = null;
        return ended;
    }
}
