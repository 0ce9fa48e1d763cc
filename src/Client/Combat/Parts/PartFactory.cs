using Engine;

namespace Halden.Combat.Parts;

/// <summary>Makes parts that work out of their definitions.</summary>
public sealed class PartFactory(Scope container)
{
    readonly CustomPartFactory copies = new(container);

    public IAttackPart Create(Part source) => copies.Create(source);
}
