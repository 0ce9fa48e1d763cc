using System.Numerics;
using Engine;
using Halden.Combat.Modules;

namespace Halden.Combat.Entities;

public static class EntityExtensions
{
    /// <summary>The place where it stands, raised above the ground.</summary>
    public static Vector3 GetPoint(this IEntity entity, float height) => entity.GetLastPosition() is var place ? new(place.X, height, place.Y) : default;

    /// <summary>Whether it is among those that move in one of these ways. Who stands always is.</summary>
    public static bool CanBeReached(this IEntity entity, MoveTypeEnum ways) =>
        entity.GetModuleComponent<IMovable>() is not { MoveType: not MoveTypeEnum.None and var way } || (way & ways) != 0;

    /// <summary>From the entity's place on the ground to where its shots begin.</summary>
    public static Vector3 GetMuzzleDelta(this IEntity entity, SceneObject? muzzle)
    {
        if (!muzzle.Exists()) return Vector3.Zero;
        var place = entity.GetLastPosition();
        return muzzle.Pose.Position - new Vector3(place.X, 0, place.Y);
    }
}
