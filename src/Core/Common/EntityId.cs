/*
 * Wraps an unsigned number so that it can't be mixed up with other numbers: there is no implicit
 * conversion, and a uint is compared through Equals.
 */
using System.Globalization;

namespace Halden.Common;

/// <summary>An object on the battlefield.</summary>
public readonly struct EntityId(uint value) : IEquatable<EntityId>, IEquatable<uint>
{
    public uint Value { get; } = value;

    /// <summary>
    /// Wraps around instead of throwing: after 4294967295 comes 0, and the decrement goes from 0
    /// back to 4294967295.
    /// </summary>
    public static EntityId operator ++(EntityId id) => new(unchecked(id.Value + 1));
    public static EntityId operator --(EntityId id) => new(unchecked(id.Value - 1));
    public static bool operator ==(EntityId a, EntityId b) => a.Value == b.Value;
    public static bool operator !=(EntityId a, EntityId b) => a.Value != b.Value;

    public bool Equals(EntityId other) => Value == other.Value;
    public bool Equals(uint other) => Value == other;
    public override bool Equals(object? obj) => obj is EntityId other && Equals(other);
    public override int GetHashCode() => unchecked((int)Value);
    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
