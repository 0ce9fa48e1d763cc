using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Common;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Data.Profile;
using Halden.Data.Settings;
using Halden.Match.Commands;
using Halden.Ui.Load;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>A match against the server's own player, which changes nothing.</summary>
public sealed class StartPracticeState : BaseStartMatchState
{
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly LoadPresenter loadPresenter = null!;
    [ZInject] readonly SceneController sceneController = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;
    [ZInject] readonly UserController userController = null!;

    public override Type[] Transitions => [typeof(RestartState), typeof(GameState)];

    protected override async Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== START PRACTICE STATE ===");
        gameService.SetGameMode(GameModeEnum.Practice);
        await loadPresenter.LoadAndShowWindow(token);
        var deck = deckService.GetActiveDeck();
        Log(deck);
        var answer = await Ask<OnPracticeStartCommand>(new StartPracticeCommand { usedDeck = deck.Id }, token);
        var match = new MatchModel();
        match.SetConnection(answer.data.backend.host, answer.data.backend.id, answer.data.matchKey);
        gameService.SetMatchMakingInfo(match);
        gameService.SetGameInfo(new()
        {
            GameId = Helper.GetUniqueId(),
            MatchStartRealTime = clock.Real,
            StartMatchDelay = serverSettingsService.GetMatchStartDelay(GameModeEnum.Practice),
            PlayerId = userController.UserId,
            PlayerIds = [userController.UserId, Constants.enemy, Constants.noPlayer],
            MapId = answer.data.mapId,
            IsGenerated = true,
        });
        await sceneController.ChangeScene("game", silent: false);
        await Ping(token);
    }
}
