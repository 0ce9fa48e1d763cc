using System.Numerics;
using Engine;
using Halden.Common;

namespace Halden.Combat.Entities;

/// <summary>A tower, unit or spell on the battlefield.</summary>
public interface IEntity : IModular, ISizeable
{
    /// <summary>Alive and usable.</summary>
    bool IsValid { get; }
    /// <summary>Built and working.</summary>
    bool IsActive { get; }
    EntityId EntityId { get; set; }
    /// <summary>What feeds, sent or captured it; 0 for none.</summary>
    EntityId ParentId { get; set; }
    EntityId DestroyerId { get; set; }
    /// <summary>The card or unit that it was built from.</summary>
    CardId SourceId { get; }
    PlayerId PlayerId { get; set; }
    /// <summary>Where its health is shown, away from the usual place.</summary>
    Vector2 BubbleOffsetOverride { get; }
    /// <summary>On the ground.</summary>
    Vector2 Position { get; set; }
    Quaternion Rotation { get; set; }
    /// <summary>Of the point that shots aim at, above the ground.</summary>
    float Height { get; }
    int Level { get; set; }
    /// <summary>Living units that it has sent.</summary>
    int ChildrenCount { get; set; }

    void Activate();
    void Deactivate();
    /// <summary>For the registry alone, which tells everybody.</summary>
    void Destroy();
    void LookAt(Vector2 position);
    Task DOLookAt(IEntity entity, float time);
    /// <summary>The last position that it was given; it needs no view.</summary>
    Vector2 GetLastPosition();
    SceneObject? GetTransform();
    /// <summary>The picture inside the view, which may lag behind it.</summary>
    SceneObject? GetViewTransform();
    /// <summary>Asked for one type at a time.</summary>
    bool IsType(EntityTypeEnum type);
    void SetEffect(string effectId, bool show);
}
