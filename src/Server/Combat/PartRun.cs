using System.Numerics;
using Halden.Combat.Parts;

namespace Server.Combat;

/// <summary>A part list that runs: of an attack, a spell or a time trigger. What has begun goes on, whatever becomes of the source.</summary>
/// <param name="Source">None for a spell.</param>
sealed record PartRun(Side Side, BattleEntity? Source, int Level, List<Part> Parts, List<PartTarget> Targets)
{
    /// <summary>The part that is due.</summary>
    public int Next { get; set; }
    /// <summary>Since when it is due. The clients count from there too, so no step may be lost on the way.</summary>
    public double Time { get; set; }
    /// <summary>Run on the source at the end.</summary>
    public List<Part> SelfParts { get; init; } = [];
    public uint SpellNumber { get; init; }

    public static PartRun On(BattleEntity source, BattleEntity target, List<Part> parts) =>
        new(source.Owner!, source, source.Stats.Level, parts, [new(target, source.Position, target.Position)]);
}

/// <summary>The entity or place that a part acts on, and where the part comes from.</summary>
/// <param name="Entity">None for a place.</param>
readonly record struct PartTarget(BattleEntity? Entity, Vector2 From, Vector2 To);
