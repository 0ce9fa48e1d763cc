using System.Numerics;

namespace Engine;

/// <summary>What a thing in the world is made of, in the order of drawing.</summary>
public enum Matter
{
    /// <summary>Takes shadows, throws none.</summary>
    Ground,
    /// <summary>Flat on the ground, see-through.</summary>
    Decal,
    Solid,
    /// <summary>See-through as a whole: what is still being built.</summary>
    Ghost,
    /// <summary>See-through, in the air.</summary>
    Glow,
}

/// <summary>How one object differs from another of the same mesh.</summary>
/// <param name="Side">The owner's colour.</param>
/// <param name="Alpha">Below 1 only for decals, ghosts and glow.</param>
/// <param name="Flash">1: all white, for a hit.</param>
/// <param name="Frost">1: frozen.</param>
/// <param name="Shine">1: adds its light to what lies behind instead of covering it.</param>
/// <param name="Outline">1: the usual width, 0: none.</param>
public record struct Appearance(
    Vector3 Side, float Alpha = 1, float Flash = 0, float Frost = 0, float Shine = 0, float Outline = 1,
    Matter Matter = Matter.Solid)
{
    public static readonly Appearance Plain = new(Vector3.One);
}
