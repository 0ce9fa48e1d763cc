using Server.Combat.Modes;

namespace Server.Survival;

/// <summary>How far a player has got with the three goals of a region.</summary>
public sealed record SiegeScore
{
    public bool IsHeld { get; init; }
    public int Seconds { get; init; }
    public int ExploredPercent { get; init; }
    /// <summary>By the cells of their forts.</summary>
    public int[] FallenCamps { get; init; } = [];

    internal bool IsExplored => ExploredPercent >= 100;

    internal static SiegeScore Of(Siege siege) => new()
    {
        IsHeld = siege.Battle.Result?.Winner == siege.Player,
        Seconds = siege.SecondsHeld,
        ExploredPercent = siege.ExploredPercent,
        FallenCamps = [.. siege.Camps.Where(camp => !camp.Fort.IsAlive).Select(camp => camp.Tile)]
    };

    /// <summary>The better of both in each goal; camps add up over matches.</summary>
    public SiegeScore With(SiegeScore other) => new()
    {
        IsHeld = IsHeld || other.IsHeld,
        Seconds = Math.Max(Seconds, other.Seconds),
        ExploredPercent = Math.Max(ExploredPercent, other.ExploredPercent),
        FallenCamps = [.. FallenCamps.Union(other.FallenCamps)]
    };
}
