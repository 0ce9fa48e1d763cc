namespace Server.Host;

/// <summary>The order in which features meet a player who logs in or comes home.</summary>
public enum Stage
{
    /// <summary>A new player gets his record. All later stages can rely on it.</summary>
    Create,
    /// <summary>What became due while he was away is settled: a new day, an ended season. Nothing is sent yet.</summary>
    Settle,
    /// <summary>Profile and wallet are sent.</summary>
    Profile,
    /// <summary>Cards, decks, flags and arenas are sent.</summary>
    Belongings,
    /// <summary>All other syncs are sent.</summary>
    Sync,
    /// <summary>"sync.end" is sent, at login only.</summary>
    SyncEnd,
    /// <summary>Pushes that need a client with all its syncs, such as a change of league.</summary>
    News,
    /// <summary>Gifts go out last: a sync that held them already would make the client count them twice.</summary>
    Gifts,
}
