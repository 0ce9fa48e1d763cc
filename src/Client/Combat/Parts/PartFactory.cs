using Engine;
using Halden.Combat.Modules;

namespace Halden.Combat.Parts;

/// <summary>Makes parts that work out of their definitions. They hold nothing of a run, so one copy serves a whole battle.</summary>
public sealed class PartFactory(Scope container)
{
    readonly Prepared<Part> definitions = new(container);

    public IAttackPart Create(Part source) => definitions.Get(source);
}
