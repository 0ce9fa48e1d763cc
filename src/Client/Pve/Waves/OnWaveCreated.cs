using Halden.Combat.Entities;

namespace Halden.Pve.Waves;

/// <summary>All units of a wave are on the field.</summary>
public sealed record OnWaveCreated(IReadOnlyList<IPawn> Pawns);
