using System.Globalization;

namespace Halden.Common;

/// <summary>A card by its name. A level may travel with it, but two ids with the same name are the same card.</summary>
public readonly struct CardId : IEquatable<CardId>, IEquatable<string>, IComparable, IComparable<CardId>, IComparable<string>
{
    /// <param name="text">The name, or the name, a "|" and the level.</param>
    public CardId(string? text)
    {
        string[]? parts = text?.Split('|');
        Value = parts?[0];
        Level = parts?.Length > 1 ? int.Parse(parts[1], NumberStyles.Integer, CultureInfo.InvariantCulture) : 0;
    }

    public CardId(string? value, int level)
    {
        Value = value;
        Level = level;
    }

    public string? Value { get; }
    public int Level { get; }

    public static bool IsNullOrEmpty(CardId id) => string.IsNullOrEmpty(id.Value);

    public static bool operator ==(CardId a, CardId b) => a.Value == b.Value;
    public static bool operator !=(CardId a, CardId b) => a.Value != b.Value;

    public bool Equals(CardId other) => Value == other.Value;
    public bool Equals(string? other) => Value == other;
    public override bool Equals(object? obj) => obj is CardId other && Equals(other);
    public override int GetHashCode() => Value?.GetHashCode() ?? 0;

    public int CompareTo(CardId other) => CompareTo(other.Value);
    public int CompareTo(string? other) => string.CompareOrdinal(Value, other);
    public int CompareTo(object? obj) => CompareTo(obj?.ToString());

    public override string ToString() => Value ?? "";
}
