namespace Quillfen.Stratum.Data;

/// <summary>
/// Names a record's member in JSON ("client/icon_path" reads from a nested object), a member of an enum,
/// or what a constructor makes.
/// </summary>
/// <remarks>
/// Null is read as null, whatever the member's default. Some servers write it for an empty text, so a text that may be
/// empty has a setter that takes null for "".
/// </remarks>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Constructor)]
public sealed class DataNameAttribute(string key) : Attribute
{
    public string Key { get; } = key;

    /// <summary>The record reads this member itself, see <see cref="ICustomData"/>; it is never written.</summary>
    public bool Ignore { get; init; }
}
