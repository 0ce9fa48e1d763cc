/*
 * Serves one field to callers of the common base through reflection; a value of an unfitting type
 * makes SetValue throw.
 */
using System.Reflection;

namespace Quillfen.Stratum.Data;

public sealed class FieldReflectionField(FieldInfo member) : ReflectionField
{
    public override Type Type => member.FieldType;

    public override object? GetValue(object record) => member.GetValue(record);
    public override void SetValue(object record, object? value) => member.SetValue(record, value);
}
