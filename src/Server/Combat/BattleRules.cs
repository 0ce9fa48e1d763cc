namespace Server.Combat;

/// <summary>The numbers of the battle that stand in no data file. Times are seconds, lengths are map cells.</summary>
static class BattleRules
{
    public const double Step = 0.1;
    /// <summary>A cell of lawn counts as so many of path.</summary>
    public const int LawnCost = 3;
    /// <summary>Living pawns of one player in a duel.</summary>
    public const int PawnCap = 30;
    public const double MinBuild = 1;
    /// <summary>How far a cut-off tower reaches for a new parent.</summary>
    public const float Relink = 4;
    /// <summary>How long a cut-off tower still lives, and how much longer each link behind it does.</summary>
    public const double RunDown = 8, RunDownLink = 1;
    /// <summary>The last part of the match, with double mana from the nexuses.</summary>
    public const double DoubleMana = 60;
    /// <summary>Between two choices of a target.</summary>
    public const double TargetSearchInterval = 0.4;
    /// <summary>How long a pawn looks for no target beyond its reach when there was no way to the last one.</summary>
    public const double LookAheadPause = 1.5;
    /// <summary>A pawn leaves its way for a tower that is nearer than this on both axes.</summary>
    public const int Detour = 4;
    /// <summary>Clients hear at least so often where a walking pawn is.</summary>
    public const double RouteResendInterval = 2;
    /// <summary>A new pawn stands still.</summary>
    public const double ActivationDelay = 0.3;
    /// <summary>From the cast of a spell to its first pawn.</summary>
    public const double SpellSpawnDelay = 0.8;
    public const uint FirstEntityId = 100_001;
}
