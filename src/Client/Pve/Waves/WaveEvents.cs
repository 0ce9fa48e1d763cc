using Halden.Combat.Entities;

namespace Halden.Pve.Waves;

/// <summary>A wave is announced, some seconds before it comes.</summary>
public sealed record OnWaveStarted(bool IsFinalWave);

/// <summary>All units of the announced wave are on the field.</summary>
public sealed record OnWaveCreated(IReadOnlyList<IPawn> Pawns);

/// <summary>The last of them has fallen.</summary>
public sealed record OnWaveCompleted(bool IsFinalWave);
