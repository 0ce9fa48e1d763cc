using System.Numerics;
using Engine;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Views;

namespace Halden.Combat.Entities;

public static class EntityExtensions
{
    /// <summary>The place where it stands, raised above the ground.</summary>
    public static Vector3 GetPoint(this IEntity entity, float height)
    {
        var place = entity.GetLastPosition();
        return new(place.X, height, place.Y);
    }

    /// <summary>Whether the entity moves in one of these ways. One that stands still can always be reached.</summary>
    public static bool CanBeReached(this IEntity entity, MoveTypeEnum ways) =>
        entity.GetModuleComponent<IMovable>() is not { MoveType: not MoveTypeEnum.None and var way } || (way & ways) != 0;

    /// <summary>Whether it lies in the fog. What is not seen is not heard either.</summary>
    public static bool IsHidden(this IEntity entity) => entity.GetTransform()?.Get<EntityBehaviour>() is { IsHidden: true };

    /// <summary>Where it is heard: from -1 at the map's left edge to 1 at the right one.</summary>
    public static float GetPan(this IEntity entity) => entity.GetLastPosition().X / Map.Grid.Width * 2 - 1;

    /// <summary>From the entity's place on the ground to where its shots begin.</summary>
    public static Vector3 GetMuzzleDelta(this IEntity entity, SceneObject? muzzle) =>
        muzzle.Exists() ? muzzle.Pose.Position - entity.GetPoint(0) : Vector3.Zero;
}
