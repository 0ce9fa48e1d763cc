using System.Numerics;
using Halden.Common;

namespace Halden.Combat.Energy;

/// <summary>A tower in the energy network.</summary>
public interface IEnergyNode
{
    EntityId EntityId { get; }
    /// <summary>The tower that feeds this one; 0 for none.</summary>
    EntityId ParentId { get; }
    PlayerId PlayerId { get; }
    Vector2 Position { get; }
    bool IsValidNode { get; }
    /// <summary>Whether it may feed others.</summary>
    bool CanTransferEnergy { get; }
    bool CanChangeOwner { get; }
    /// <summary>A source of energy.</summary>
    bool IsRoot { get; }
}
