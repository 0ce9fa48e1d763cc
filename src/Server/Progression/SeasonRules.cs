using Quillfen.Stratum.Data;

namespace Server.Progression;

/// <summary>What the end of a season does to the players of the top leagues.</summary>
public sealed class SeasonRules : IData
{
    /// <summary>The rating at which the top leagues begin.</summary>
    [DataName("floor")] public int floor;
    /// <summary>The share of the rating above the floor that a player takes into the next season.</summary>
    [DataName("keeps_above_floor")] public float keepsAboveFloor;
    /// <summary>A player gets the first one that fits.</summary>
    [DataName("rewards")] public Prize[] prizes = [];

    /// <summary>For the best places, or for a league.</summary>
    public sealed class Prize : IData
    {
        [DataName("place_up_to")] public int placeUpTo;
        [DataName("league")] public string league = "";
        [DataName("rewards")] public string[] rewards = [];
    }
}
