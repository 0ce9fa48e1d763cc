using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>A neutral tower that joins the owner of the nearest tower around it.</summary>
public sealed class DerelictModule : BaseModule, IDerelict
{
    /// <summary>In build cells.</summary>
    [DataName("radius")] public int Radius { get; init; } = 1;
}
