using Quillfen.Stratum.Data;

namespace Server.Content;

/// <summary>What a match that was found by search brings.</summary>
public sealed class MatchRules : IData
{
    [DataName("rating")] public RatingRules rating = new();
    /// <summary>Shares of what the league pays for a win.</summary>
    [DataName("coins")] public ByResult coins = new();
    [DataName("exp")] public ByResult exp = new();
    [DataName("win_bonus")] public WinBonus winBonus = new();
    /// <summary>0 for no chests. The text "tip_4" tells players of it.</summary>
    [DataName("wins_for_a_chest")] public int winsForAChest;
    [DataName("chests_in_turn")] public string[] chestsInTurn = [];
    /// <summary>Who gives up earlier gets neither coins nor experience.</summary>
    [DataName("no_reward_for_giving_up_before_seconds")] public int shortestEffort;
}

public sealed class RatingRules : IData
{
    [DataName("win")] public int win;
    [DataName("for_each_point_of_difference")] public float forEachPointOfDifference;
    [DataName("at_most")] public float atMost;
}

public sealed class ByResult : IData
{
    [DataName("win")] public float win;
    [DataName("draw")] public float draw;
    [DataName("loss")] public float loss;
}

/// <summary>A token now and then, else a share of the coins.</summary>
public sealed class WinBonus : IData
{
    [DataName("token_chance")] public float tokenChance;
    [DataName("token")] public string token = "";
    [DataName("coins")] public float coins;
}

/// <summary>The server's own player.</summary>
