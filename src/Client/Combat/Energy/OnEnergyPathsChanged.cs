using Halden.Common;

namespace Halden.Combat.Energy;

/// <summary>Some tower of the player gets its energy another way, or no more.</summary>
public sealed record OnEnergyPathsChanged(PlayerId PlayerId);
