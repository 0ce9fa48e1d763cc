namespace Server.Combat.Modes;

/// <summary>A fort with the towers that it feeds. They always shoot, but spawn only once the camp is awake.</summary>
/// <param name="tile">The index of the fort's cell, by which clients know the camp.</param>
sealed class Camp(int tile, BattleTower fort, BattleTower[] towers, string card)
{
    /// <summary>Seconds from waking to the first pawn.</summary>
    const double Rousing = 5;

    public int Tile => tile;
    public BattleTower Fort => fort;
    /// <summary>What its fall gives as bonus card.</summary>
    public string Card => card;
    public double WakesAt { get; private set; } = double.MaxValue;

    /// <summary>The earliest time holds.</summary>
    public void WakeAt(double time)
    {
        if (time >= WakesAt) return;
        WakesAt = time;
        foreach (var tower in towers) tower.NextSpawn = time + Rousing;
    }
}
