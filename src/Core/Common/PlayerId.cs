/*
 * Wraps a long and converts implicitly both ways, so plain numbers can stand where a player is
 * expected. It declares no == of its own: comparing two ids with == converts both to long first.
 */
using System.Globalization;

namespace Halden.Common;

/// <summary>A player, by the number that the servers gave; 0 is nobody.</summary>
public readonly struct PlayerId(long value) : IEquatable<PlayerId>, IEquatable<long>
{
    public long Value { get; } = value;

    public static implicit operator PlayerId(long value) => new(value);
    public static implicit operator long(PlayerId id) => id.Value;

    public bool Equals(PlayerId other) => Value == other.Value;
    public bool Equals(long other) => Value == other;
    public override bool Equals(object? obj) => obj is PlayerId other && Equals(other);
    public override int GetHashCode() => Value.GetHashCode();
    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
