/*
 * Moves a parcel straight between two fixed points by the scaled clock. The factory makes it under
 * the scene root "energy" and calls Run, which notes the points, their distance and the start
 * time. Tick works out the place from these until the way is covered, then restarts the time or
 * destroys the object.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Art.Effects;
using Halden.Common;

namespace Halden.Combat.Energy;

/// <summary>A package that runs from one point to another, once or for ever, with no network behind it.</summary>
[Template("simple_energy_line")]
public sealed class SimpleEnergyPackageBehaviour : Component, ITickable
{
    [ZInject] readonly Clock clock = null!;
    Vector3 firstPos, secondPos;
    double spawnTime;
    float totalDist;

    public SimpleEnergyPackageBehaviour() => Object.Add(new Parcel());

    /// <summary>Starts anew whenever it arrives.</summary>
    public bool Infinity { get; set; }
    /// <summary>
    /// A change on the way counts for the whole time since the start, so the parcel jumps.
    /// </summary>
    public float Speed { get; set; } = 50;
    public float Acceleration { get; init; }

    public void Run(Vector3 first, Vector3 second)
    {
        firstPos = first;
        secondPos = second;
        spawnTime = clock.Scaled;
        totalDist = Vector3.Distance(first, second);
        Object.Pose.Position = first;
    }

    public void Tick()
    {
        // With speed 50 and acceleration 20, two seconds give (50 + 2 * 20 / 2) * 2 = 140.
        float seconds = (float)(clock.Scaled - spawnTime), way = (Speed + seconds * Acceleration / 2) * seconds;
        // Equal points give a distance of 0, which counts as arrived and keeps the division below
        // from a zero.
        if (way < totalDist)
        {
            Object.Pose.Position = Vector3.Lerp(firstPos, secondPos, way / totalDist);
            Object.Pose.LookAt(secondPos);
        }
        else if (Infinity) spawnTime = clock.Scaled;
        else Object.Destroy();
    }

    public sealed class Factory(Scope container, GameSettings settings) : IDefaultBindGlobal
    {
        public SimpleEnergyPackageBehaviour CreateAndRun(Vector3 first, Vector3 second)
        {
            var root = Helper.FindSceneObject("energy", create: true);
            var package = Assetry.InstantiateSync<SimpleEnergyPackageBehaviour>(settings.simpleEnergyLine, root, container);
            package.Run(first, second);
            return package;
        }
    }
}
