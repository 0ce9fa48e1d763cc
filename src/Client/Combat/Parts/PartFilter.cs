using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>A part runs only while the flag has this value.</summary>
public sealed class PartFilter : IData
{
    [DataName("id")] public string Id { get; init; } = "";
    [DataName("is_process")] public bool IsProcess { get; init; }
}
