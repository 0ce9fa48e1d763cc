/*
 * Holds the steps shared by the states that get their match with a single request. A derived Load
 * sets the game mode, takes a deck if it needs one, stores the connection from the server's
 * answer, describes the game and opens the scene. The connection and the description go to the
 * game service separately, so each state can call them in the order in which it learns their
 * contents.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Data.Profile;
using Halden.Data.Settings;
using Halden.Match.Commands;
using Halden.Ui.Load;

namespace Halden.Match.Starts;

/// <summary>A match against the server's own player, which nobody has to find.</summary>
public abstract class DirectStartState : BaseStartMatchState
{
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] protected readonly LoadPresenter loadPresenter = null!;
    [ZInject] readonly SceneController sceneController = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;
    [ZInject] readonly UserController userController = null!;

    /// <summary>Tells the log with which deck the player goes.</summary>
    protected DeckModel TakeDeck()
    {
        var deck = deckService.GetActiveDeck();
        Log(deck);
        return deck;
    }

    protected void SetConnection(OnMatchCreatedCommand.Backend backend, string matchKey)
    {
        var match = new MatchModel();
        match.SetConnection(backend.host, backend.id, matchKey);
        gameService.SetMatchMakingInfo(match);
    }

    /// <summary>
    /// The game mode must be set before, because the start delay is looked up by it. The server
    /// names no opponent here, so fixed ids fill the other places and the game's id is made
    /// locally.
    /// </summary>
    protected void Describe(string mapId, string regionId = "", bool isGenerated = true) =>
        gameService.SetGameInfo(new()
        {
            GameId = Helper.GetUniqueId(),
            MatchStartRealTime = clock.Real,
            StartMatchDelay = serverSettingsService.GetMatchStartDelay(gameService.GameMode),
            PlayerId = userController.UserId,
            PlayerIds = [userController.UserId, Constants.enemy, Constants.noPlayer],
            RegionId = regionId,
            MapId = mapId,
            IsGenerated = isGenerated,
        });

    protected async Task OpenScene(CancellationToken token)
    {
        // The scene change takes no token, so a cancellation is noticed only in the ping after it.
        await sceneController.ChangeScene("game", silent: false);
        await Ping(token);
    }
}
