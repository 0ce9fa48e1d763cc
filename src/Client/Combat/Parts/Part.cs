using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>One step of an attack, spell or effect; a list of them runs in order on a flowing result.</summary>
public abstract class Part : IData
{
    [DataName("filter")] public PartFilter[] Filters { get; init; } = [];

    /// <summary>One for whoever keeps something in it.</summary>
    public Part Copy() => (Part)MemberwiseClone();
}
