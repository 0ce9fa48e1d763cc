using Engine;

namespace Halden.Combat.Modules;

/// <summary>
/// The definitions as one battle uses them: each is copied when it is first needed, and the copy's [ZInject] fields are
/// filled from the battle's scope. Whoever acts keeps its state elsewhere or in a copy of that copy.
/// </summary>
public sealed class Prepared<T>(Scope container) where T : class, ICloneable
{
    readonly Dictionary<T, T> copies = new(ReferenceEqualityComparer.Instance);

    public T Get(T definition)
    {
        if (copies.TryGetValue(definition, out var copy)) return copy;
        copy = (T)definition.Clone();
        container.Fill(copy);
        copies[definition] = copy;
        return copy;
    }
}
