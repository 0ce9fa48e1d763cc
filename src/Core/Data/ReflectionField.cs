namespace Quillfen.Stratum.Data;

/// <summary>A field or a property of a record class.</summary>
public abstract class ReflectionField
{
    public abstract Type Type { get; }

    public abstract object? GetValue(object record);
    public abstract void SetValue(object record, object? value);
}
