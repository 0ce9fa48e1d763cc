using Engine;
using Halden.Combat.Modules;

namespace Halden.Combat.Parts;

/// <summary>Copies parts and fills in their services. They hold nothing of a run, so one copy serves a whole battle.</summary>
public sealed class CustomPartFactory(Scope container)
{
    readonly Prepared<Part> definitions = new(container);

    public IAttackPart Create(Part source) => definitions.Get(source);
}
