using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>
/// One step of an attack, spell or effect; a list of them runs in order. What a run comes to stands in its result, never in a
/// part. Those that only matter to the server do nothing here.
/// </summary>
public abstract class Part : IData, ICloneable
{
    [DataName("filter")] public PartFilter[] Filters { get; init; } = [];

    /// <returns>False ends the list.</returns>
    public virtual ValueTask<bool> CreatePart(AttackPartResult result, CancellationToken token) => new(true);

    public object Clone() => MemberwiseClone();
}
