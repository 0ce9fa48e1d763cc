/*
 * Sets up the player's rating, other players and the top league's season for the exhibits. Ratings
 * and players are written to the store of the server that runs in the same process; claimed steps
 * and the season go to the client as simulated commands and are not stored. Reach changes the
 * record 1001, under which the player entered, while Self is the id that the client holds for its
 * own, so a row for him in a ranking needs AddPlayer with Self.
 */
using Engine;
using Halden.Common;
using Halden.Data.Profile;
using Halden.InGameEvents;
using Halden.Net;
using Halden.Progression.TrophyRoad;
using Quillfen.Network.Http;
using Quillfen.Stratum.Data;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Gallery.Progression;

/// <summary>Gives the sample player a rating, and rivals on the server.</summary>
public sealed class SampleStanding(Scope scope)
{
    static readonly string[] names = ["Oswin", "Mirabel", "Tin Captain", "Часовщик", "Wilhelmina Wickworth", "Jo", "Bram", "Pip"];

    readonly QvCommandServer commands = scope.Get<QvCommandServer>();
    /// <summary>
    /// The cast reaches the server object behind the client's requests; it holds only while
    /// requests go through a ServiceLink to a local server.
    /// </summary>
    readonly LocalServer server = ((ServiceLink)scope.Get<IRequestResponseManager>()).Server!;

    /// <summary>The sample player has not signed in, so his client takes this id for its own.</summary>
    public PlayerId Self => scope.Get<UserController>().UserId;

    /// <param name="claimedUpTo">The steps up to this rating are taken.</param>
    public async Task Reach(int rating, int best, int claimedUpTo)
    {
        var user = scope.Get<UserController>();
        var players = server.Get<PlayerStore>();
        var player = players.Get(1001);
        player.Rating = rating;
        player.FallproofRating = rating;
        player.MaxRating = best;
        players.Save(player);
        // The store alone was changed so far. This command makes the client fetch its user again.
        await commands.SendCommandAndForget<ForceSyncUserCommand>();
        // The best rating serves as the sign that the new data has arrived; the steps are claimed
        // after that.
        await Wait.Until(() => user.MaxRating == best);
        var steps = scope.Get<TrophyRoadService>().GetSteps().SelectMany(league => league.Rewards);
        // The limit is included: with claimedUpTo 490, a step that needs exactly 490 counts as
        // taken.
        string[] claimed = [.. steps.Where(step => step.Value.ReqExp <= claimedUpTo).Select(step => step.Key)];
        commands.SimulateCommand(new OnSyncTrophyRoadCommand { claimedStepIds = claimed });
    }

    public void SetSeason(bool isActive, params PlayerId[] lastBest)
    {
        // The season's next change lies 200 hours ahead if it is active, else 17.5. The same
        // moment is sent as end and as next start, so the state decides which of them counts.
        long change = scope.Get<Clock>().Utc.AddHours(isActive ? 200 : 17.5).ToUnixTimeSeconds();
        var status = new OnEventStatusChangedCommand
        {
            type = InGameEventTypeEnum.TopLeague,
            state = isActive ? InGameEventStateTypeEnum.Active : InGameEventStateTypeEnum.Inactive,
            endTimeStamp = change,
            nextStartTimeStamp = change,
            payload = new ServerEventData.TopLeaguePayload { users = lastBest },
        };
        // Sent as serialized text, unlike the claimed steps above, which go as an object.
        commands.SimulateCommand<OnEventStatusChangedCommand>($"{scope.Get<DataParser>().SerializeNested(status)}");
    }

    /// <summary>
    /// Saves a whole new record under the id. If hasPlayed is false, both decks are empty and there
    /// are no wins.
    /// </summary>
    public void AddPlayer(PlayerId id, int rating, bool hasPlayed = true)
    {
        string[] cards = server.Get<GameContent>().Rules.newPlayer.deck;
        // Card levels run 3, 4, 5, 6, 7 and then start at 3 again.
        CardId[] deck = hasPlayed ? [.. cards.Select((card, place) => new CardId(card, 3 + place % 5))] : [];
        server.Get<PlayerStore>().Save(new(id)
        {
            Nickname = names[id.Value % names.Length],
            Rating = rating,
            MaxRating = rating,
            Level = 12,
            Biome = "biome_forest",
            LastDeckPvP = deck,
            LastDeckPvE = [.. deck.Reverse()],
            Wins = hasPlayed ? 1 : 0,
        });
    }
}
