using Engine;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>
/// A part keeps no state: what a run finds out is in its <see cref="AttackPartResult"/>. Parts that only matter to the
/// server do nothing here.
/// </summary>
public abstract class Part : IAttackPart, IData, ICloneable
{
    [DataName("filter")] public PartFilter[] Filters { get; init; } = [];

    public IReadOnlyList<PartFilter> GetFilters() => Filters;
    public virtual AttackPartResult PrepareAttackPart(AttackPartResult lastResult) => lastResult;
    public virtual LightTask<AttackPartResult> CreatePart(AttackPartResult lastResult, CancellationToken token) => lastResult;
    public virtual void Dispose() => GC.SuppressFinalize(this);

    public object Clone() => MemberwiseClone();
}
