namespace Quillfen.Stratum.Utils;

/// <summary>Marks a field whose enumeration is a set of flags.</summary>
/// <param name="ignoreFirst">The first member stands for no flag.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class EnumFlagsAttribute(bool ignoreFirst) : Attribute
{
    public bool IgnoreFirst => ignoreFirst;
}
