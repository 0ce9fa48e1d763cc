using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>Lets the player who captures the tower have more units.</summary>
public sealed class MobCapabilityModule : BaseModule
{
    [DataName("amount")] public int MobCapacityAmount { get; init; } = 5;
}
