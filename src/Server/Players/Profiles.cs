/*
 * Builds the profile messages from PlayerStore and from what leagues, unlocks, regions and rewards
 * derive from a player. Send gives a client its own full profile, while Show and Count answer
 * requests about lists of ids. Rename and ChangeBiome check the wish first and then store it
 * through Change, without sending the profile again.
 */
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Net;
using Server.Host;
using Server.Progression;
using Server.Survival;

namespace Server.Players;

/// <summary>Shows players to themselves and to others, and takes what they change about themselves.</summary>
public sealed class Profiles(PlayerStore players, Unlocks unlocks, Leagues leagues, RegionStore regions, Rewards rewards)
{
    const int mostPlayers = 200;

    [AtLogin(Stage.Profile)]
    public void Send(Client client)
    {
        // Get refuses an unknown player, so the profile must exist before this login stage.
        var player = players.Get(client.Player);
        client.Send(new OnSyncUserCommand
        {
            data = new()
            {
                nickname = player.Nickname,
                leagueId = leagues.Of(player).id,
                rating = player.Rating,
                fallproofRating = player.FallproofRating,
                maxRating = player.MaxRating,
                lastDeckPvP = player.LastDeckPvP,
                lastDeckPvE = player.LastDeckPvE,
                exp = rewards.ExpOf(player),
                level = player.Level,
                biomes = BiomesOf(player),
            },
        });
    }

    /// <summary>
    /// With a transaction the command comes at the end of a match. The client still has to add the experience
    /// that it won, so only the commit goes out.
    /// </summary>
    [Answers]
    void Send(ForceSyncUserCommand _, Client client, QvMessage message)
    {
        if (message.transaction_id == 0) Send(client);
    }

    [Answers]
    void Rename(SaveUserCommand command, Session session)
    {
        // A missing name becomes "", and trimming comes before the length check, so outer spaces
        // neither count nor get stored.
        string nickname = command.name?.Trim() ?? "";
        if (nickname.Length > UserController.LongestNickname || PublicName.FindFault(nickname) != null)
            throw new Refusal("Nobody can be called that");
        Change(session, player => player.Nickname = nickname);
    }

    [Answers]
    void ChangeBiome(ChangeBiomeCommand command, Session session)
    {
        // What is open follows from the best rating, so a biome stays allowed when the current
        // rating falls.
        if (!BiomesOf(players.Get(session.Player)).allowedBiomeIds.Contains(command.biomeId))
            throw new Refusal($"The biome '{command.biomeId}' is not open");
        Change(session, player => player.Biome = command.biomeId);
    }

    /// <summary>Whoever is not known is left out.</summary>
    [Answers]
    void Show(RequestUserInfoCommand command, Client client) =>
        client.Send(new OnUserInfoCommand { data = [.. Find(command.userIds).Select(InfoOf)] });

    [Answers]
    void Count(RequestUserStatCommand command, Client client) =>
        client.Send(new OnUserStatCommand { data = [.. Find(command.userIds).Select(StatOf)] });

    UserInfo InfoOf(Player player) => new()
    {
        userId = player.Id,
        nickname = player.Nickname,
        lastDeckPvP = player.LastDeckPvP,
        lastDeckPvE = player.LastDeckPvE,
        rating = player.Rating,
        level = player.Level,
        leagueId = leagues.Of(player).id,
        biomes = BiomesOf(player),
    };

    /// <summary>
    /// The stars are summed over the player's regions, whereas the completed maps are the regions
    /// whose best result is held.
    /// </summary>
    UserStat StatOf(Player player) => new()
    {
        userId = player.Id,
        pvpWinTotal = player.Wins,
        pvploseTotal = player.Losses,
        pvpDrawTotal = player.Draws,
        pvpStarsTotal = regions.All(player.Id).Sum(region => region.Stars),
        pveCompletedMaps = regions.All(player.Id).Count(region => region.Best.IsHeld),
    };

    UserBiomeData BiomesOf(Player player) =>
        new() { activeBiomeId = player.Biome, allowedBiomeIds = [.. unlocks.Of(player, RewardTypeEnum.BiomeUnlock)] };

    /// <summary>
    /// Up to 200 ids pass and 201 are refused, before any lookup. An id that is asked for twice is
    /// answered twice.
    /// </summary>
    IEnumerable<Player> Find(PlayerId[] ids)
    {
        if (ids.Length > mostPlayers) throw new Refusal("Those are too many players");
        // Find gives null for an unknown id, and OfType drops the nulls.
        return ids.Select(id => players.Find(id)).OfType<Player>();
    }

    /// <summary>
    /// Reads the player afresh right before the change, because Save writes every field and an
    /// older copy would undo what was stored in between. Checks belong before the call: whatever
    /// the action sets is saved.
    /// </summary>
    void Change(Session session, Action<Player> change)
    {
        var player = players.Get(session.Player);
        change(player);
        players.Save(player);
    }
}
