using System.Numerics;
using Halden.Common;

namespace Halden.Combat.Entities;

/// <summary>A tower, unit or spell on the battlefield.</summary>
public interface IEntity : IBody
{
    /// <summary>Alive and usable.</summary>
    bool IsValid { get; }
    /// <summary>Built and working.</summary>
    bool IsActive { get; }
    EntityId EntityId { get; set; }
    /// <summary>What feeds, sent or captured it; 0 for none.</summary>
    EntityId ParentId { get; set; }
    PlayerId PlayerId { get; set; }
    Vector2 Position { get; set; }
    int Level { get; set; }
    /// <summary>Side of the footprint in map cells.</summary>
    int Size { get; }
}
