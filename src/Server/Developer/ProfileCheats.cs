using Halden.Data;
using Halden.Developer.Commands;
using Server.Content;
using Server.Host;
using Server.Players;
using Server.Progression;

namespace Server.Developer;

/// <summary>Changes the sender's ratings and level. The floor stays at or below the rating, and that at or below the best one.</summary>
sealed class ProfileCheats(PlayerStore players, Profiles profiles, Unlocks unlocks, CardGifts cardGifts, GameContent content)
{
    const int highestRating = 100_000;

    /// <summary>What the best rating opens, such as arenas and biomes, follows it. The profile is not sent.</summary>
    public void SetMaxRating(Client client, int rating) => Change(client, player =>
    {
        player.MaxRating = rating;
        player.Rating = Math.Min(player.Rating, rating);
    });

    [Answers, DeveloperOnly]
    void SetRating(DebugSetRatingCommand command, Client client) =>
        Change(client, player => player.Rating = Checked(command.value));

    [Answers, DeveloperOnly]
    void SetMaxRating(DebugSetMaxReachedRating command, Client client) => SetMaxRating(client, Checked(command.value));

    [Answers, DeveloperOnly]
    void SetFallproofRating(DebugSetFallproofRating command, Client client) => Change(client, player =>
    {
        player.FallproofRating = Checked(command.value);
        player.Rating = Math.Max(player.Rating, command.value);
    });

    /// <summary>
    /// Biomes are not stored, since the best rating opens them. So the best rating is set back to the present one.
    /// </summary>
    [Answers, DeveloperOnly]
    void RecalcBiomes(DebugRecalcBiomesCommand _, Client client)
    {
        SetMaxRating(client, players.Get(client.Player).Rating);
        profiles.Send(client);
    }

    [Answers, DeveloperOnly]
    void ResetLevel(DebugResetPlayerLevelCommand _, Client client)
    {
        var player = players.Get(client.Player);
        player.Exp = content.Rules.newPlayer.exp;
        player.Level = content.Rules.newPlayer.level;
        players.Save(player);
    }

    [Answers, DeveloperOnly]
    void SetLanguage(DebugSetLanguageCommand _) => throw new Refusal("This server keeps no language: the client chooses its own");

    void Change(Client client, Action<Player> change)
    {
        var player = players.Get(client.Player);
        change(player);
        player.MaxRating = Math.Max(player.MaxRating, player.Rating);
        player.FallproofRating = Math.Min(player.FallproofRating, player.Rating);
        if (!unlocks.Of(player, RewardTypeEnum.BiomeUnlock).Contains(player.Biome)) player.Biome = content.Rules.newPlayer.biome;
        players.Save(player);
        unlocks.SendArenas(client);
        if (client.IsAtHome) cardGifts.GiveUnseen(client);
    }

    static int Checked(int rating) =>
        rating is >= 0 and <= highestRating ? rating : throw new Refusal($"A rating is from 0 to {highestRating}, not {rating}");
}
