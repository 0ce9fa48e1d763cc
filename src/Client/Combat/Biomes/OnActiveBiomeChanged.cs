/*
 * Signals, without data, that BiomeService has stored a new active biome.
 */
namespace Halden.Combat.Biomes;

public sealed class OnActiveBiomeChanged;
