using System.Numerics;
using Engine;

namespace Halden.Combat.Entities;

public static class EntityExtensions
{
    /// <summary>From the entity's place on the ground to where its shots begin.</summary>
    public static Vector3 GetMuzzleDelta(this IEntity entity, SceneObject? muzzle)
    {
        if (!muzzle.Exists()) return Vector3.Zero;
        var place = entity.GetLastPosition();
        return muzzle.Pose.Position - new Vector3(place.X, 0, place.Y);
    }
}
