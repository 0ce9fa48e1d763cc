using Halden.Combat.Entities;
using Halden.Combat.Maps;

namespace Halden.Combat.Buffs;

/// <summary>An effect on an entity, or on a part of the map, for a while. It is applied once and removed once at most.</summary>
public interface IBuff
{
    /// <summary>It may still be applied or kept.</summary>
    bool IsValid { get; }
    /// <summary>Who carries it; none on the map.</summary>
    IEntity? Parent { get; }
    /// <summary>What caused it, when that is known.</summary>
    IEntity? Source { get; }
    bool IsOver { get; }
    /// <summary>The id of its definition.</summary>
    string SourceId { get; }

    void ApplyBuff();
    void RemoveBuff();
    /// <summary>Whether it takes the place of the one that works already.</summary>
    bool IsBetter(IBuff other);
    /// <summary>Whether only one of the two can work.</summary>
    bool IsAlreadyBuff(IBuff other);
    bool IsInstanceOf(BuffDef? def);
    bool IsAffectTile(MapCell cell);
}
