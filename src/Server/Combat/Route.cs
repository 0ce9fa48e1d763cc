using Halden.Combat.Maps;

namespace Server.Combat;

/// <summary>A way as the clients walk it: straight from cell to cell.</summary>
/// <param name="Cells">First the one where the pawn stood.</param>
/// <param name="Goal">What it leads to; none for a way along the paths of the battle's mode.</param>
sealed record Route(PhysicsCell[] Cells, BattleEntity? Goal)
{
    /// <summary>The cell that the pawn walks to now.</summary>
    public int Next { get; set; } = 1;
    /// <summary>The state of the field, or of those paths, that it was made for, or last compared with.</summary>
    public int Version { get; set; }
    /// <summary>Where the goal stood, and when that was looked at.</summary>
    public MapCell GoalCell { get; init; }
    public double MadeAt { get; init; }
    /// <summary>When the clients heard of it, and the pawn's speed at that time.</summary>
    public double SentAt { get; init; }
    public float SpeedFactor { get; init; }

    public IEnumerable<PhysicsCell> Rest => Cells.Skip(Next);
}
