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
    [ZInject] readonly LoadPresenter loadPresenter = null!;
    [ZInject] readonly SceneController sceneController = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;
    [ZInject] readonly UserController userController = null!;

    /// <summary>Hides the menu and tells with which deck the player goes.</summary>
    protected async Task<DeckModel> Leave(CancellationToken token)
    {
        await loadPresenter.LoadAndShowWindow(token);
        var deck = deckService.GetActiveDeck();
        Log(deck);
        return deck;
    }

    protected async Task Enter(OnMatchCreatedCommand.Backend backend, string matchKey, string mapId, CancellationToken token, string regionId = "")
    {
        var match = new MatchModel();
        match.SetConnection(backend.host, backend.id, matchKey);
        gameService.SetMatchMakingInfo(match);
        gameService.SetGameInfo(new()
        {
            GameId = Helper.GetUniqueId(),
            MatchStartRealTime = clock.Real,
            StartMatchDelay = serverSettingsService.GetMatchStartDelay(gameService.GameMode),
            PlayerId = userController.UserId,
            PlayerIds = [userController.UserId, Constants.enemy, Constants.noPlayer],
            RegionId = regionId,
            MapId = mapId,
            IsGenerated = true,
        });
        await sceneController.ChangeScene("game", silent: false);
        await Ping(token);
    }
}
