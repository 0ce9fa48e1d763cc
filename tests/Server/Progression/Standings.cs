using Halden.Common;
using Server.Players;

namespace Tests;

static class Standings
{
    /// <summary>Puts a player where matches could have brought him; one that is not known yet is made.</summary>
    public static void Rate(this PlayerStore players, PlayerId id, int rating, int wins = 1, int best = 0)
    {
        var player = players.Find(id) ?? new(id) { Nickname = $"Rival {id}", Level = 1, Biome = "biome_forest" };
        player.Rating = rating;
        player.MaxRating = Math.Max(rating, best);
        player.Wins = wins;
        players.Save(player);
    }
}
