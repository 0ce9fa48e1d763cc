using Quillfen.Stratum.Data;

namespace Server.Content;

/// <summary>The rules that many features share. A feature reads its own with <see cref="GameContent.Section"/>.</summary>
public sealed class ServerRules : IData
{
    [DataName("new_player")] public NewPlayerRules newPlayer = new();
    [DataName("leagues")] public LeagueRules[] leagues = [];
    [DataName("match")] public MatchRules match = new();
    /// <summary>What each new level of the player brings.</summary>
    [DataName("level_gift")] public string[] levelGift = [];
}

public sealed class NewPlayerRules : IData
{
    /// <summary>With a place for a number.</summary>
    [DataName("nickname")] public string nickname = "";
    [DataName("level")] public int level;
    [DataName("exp")] public int exp;
    [DataName("rating")] public int rating;
    [DataName("biome")] public string biome = "";
    [DataName("money")] public string[] money = [];
    [DataName("decks")] public int decks;
    [DataName("card_level")] public int cardLevel;
    [DataName("deck")] public string[] deck = [];
}

public sealed class LeagueRules : IData
{
    [DataName("id")] public string id = "";
    /// <summary>The rating at which it begins.</summary>
    [DataName("from")] public int from;
    /// <summary>What a defeat costs.</summary>
    [DataName("loss")] public int loss;
    [DataName("win_coins")] public int winCoins;
    [DataName("opponent_card_level")] public float opponentCardLevel;
}
