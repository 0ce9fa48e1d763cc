using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>Reveals the map around its tower.</summary>
public sealed class FogModule : BaseModule
{
    /// <summary>In build cells.</summary>
    [DataName("radius")] public int Radius { get; init; } = 2;
}
