using Engine;

namespace Halden.Combat.Parts;

/// <summary>One step of an attack, spell or effect. A result that is no success ends the list.</summary>
public interface IAttackPart : IDisposable
{
    /// <summary>Every part of a list is asked before the first one runs.</summary>
    AttackPartResult PrepareAttackPart(AttackPartResult lastResult);
    /// <returns>What the next part gets.</returns>
    LightTask<AttackPartResult> CreatePart(AttackPartResult lastResult, CancellationToken token);
    IReadOnlyList<PartFilter> GetFilters();
}
