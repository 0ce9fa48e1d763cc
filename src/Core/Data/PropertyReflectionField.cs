/*
 * Serves one property to callers of the common base through reflection; SetValue throws if the
 * property has no setter.
 */
using System.Reflection;

namespace Quillfen.Stratum.Data;

public sealed class PropertyReflectionField(PropertyInfo member) : ReflectionField
{
    public override Type Type => member.PropertyType;

    public override object? GetValue(object record) => member.GetValue(record);
    public override void SetValue(object record, object? value) => member.SetValue(record, value);
}
