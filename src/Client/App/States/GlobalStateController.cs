/*
 * Puts one method in front of every state change that windows and controllers may ask for, and
 * hands each to the state machine. Initialize fills the machine and registers two server handlers;
 * it has to run before Begin, which enters InitState. From then on the states mostly move on by
 * themselves, and the methods here serve requests from outside. Besides the machine it keeps only
 * the list of lobbies, which the server pushes.
 */
using Engine;
using Halden.Match.Starts;
using Halden.Net;
using Halden.Ui.Oops;
using Quillfen.Stratum.Logging;

namespace Halden.App.States;

/// <summary>Carries the game from its start to the menu, into matches and back. Windows and controllers ask it, never the machine itself.</summary>
public sealed class GlobalStateController : IInitializable, IEntryPoint, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly OopsPresenter oopsPresenter = null!;
    [ZInject] readonly StateMachine fsm = null!;
    /// <summary>
    /// Empty until the server's first push, so a reader must cope with no lobbies.
    /// </summary>
    string[] servers = [];

    public bool IsInMainMenu => fsm.CurrentState is MainMenuState;
    public bool IsFindingGuildMatch => fsm.CurrentState is FindGuildMatchState;

    /// <summary>
    /// A state has to be added here before anything can switch to it; the Transitions of the states
    /// name the types added here.
    /// </summary>
    public void Initialize()
    {
        commandServer.RegisterHandler<OnSyncPingTableCommand>(OnSyncPingTable);
        commandServer.RegisterHandler<OnAlreadyConnectCommand>(OnAlreadyConnect);
        fsm.SetStrict(true)
            .Add(new RestartState())
            .Add(new InitState())
            .Add(new MainMenuState())
            .Add(new FindMatchState())
            .Add(new CancelFindMatchState())
            .Add(new LoadGameState())
            .Add(new GameState())
            .Add(new LoadMainMenuState())
            .Add(new StartTutorialState())
            .Add(new StartPracticeState())
            .Add(new StartPvEState())
            .Add(new StartTrainingState())
            .Add(new ResumePvPState())
            .Add(new FindGuildMatchState());
    }

    public void Begin() => fsm.SwitchState<InitState>();
    public void End() => fsm.Dispose();

    /// <summary>
    /// Takes back the two handlers of Initialize. One added there needs its counterpart here.
    /// </summary>
    public void Dispose()
    {
        commandServer.UnregisterHandler<OnSyncPingTableCommand>(OnSyncPingTable);
        commandServer.UnregisterHandler<OnAlreadyConnectCommand>(OnAlreadyConnect);
        fsm.Dispose();
    }

    public void LoadMainMenu() => fsm.SwitchState<LoadMainMenuState>();
    public void Restart() => fsm.SwitchState<RestartState>();
    public void FindMatch() => fsm.SwitchState<FindMatchState>();
    public void CancelFindMatch() => fsm.SwitchState<CancelFindMatchState>();
    public void StartPractice() => fsm.SwitchState<StartPracticeState>();
    /// <summary>
    /// Both strings travel as plain arguments, so the compiler would not notice if they were
    /// swapped: the region comes first, then the map.
    /// </summary>
    public void StartPvE(string regionId, string mapId) => fsm.SwitchState<StartPvEState>(regionId, mapId);
    public void StartTraining(string mapId) => fsm.SwitchState<StartTrainingState>(mapId);
    public void StartGuildMatch() => fsm.SwitchState<FindGuildMatchState>();
    public void StartMission(string missionId)
    {
        EngineConsole.Log($"Start mission {missionId}");
        fsm.SwitchState<StartTutorialState>(missionId);
    }

    public void ResumePvp(string matchKey) => fsm.SwitchState<ResumePvPState>(matchKey);

    public void BackToMainMenu()
    {
        // MainMenuState doesn't list itself among its Transitions, so a request made in the menu
        // is dropped here.
        if (!IsInMainMenu) fsm.SwitchState<MainMenuState>();
    }

    /// <summary>The lobbies whose distance a match start measures.</summary>
    public string[] GetPingAddresses() => servers;

    /// <summary>
    /// Replaces the whole array instead of filling the old one, so a caller that still holds the
    /// earlier list keeps it unchanged.
    /// </summary>
    void OnSyncPingTable(OnSyncPingTableCommand command) => servers = command.data;

    /// <summary>The same account plays somewhere else.</summary>
    void OnAlreadyConnect()
    {
        // RestartState forbids the fatal window while it disconnects. This message must be seen
        // even then, so the ban is lifted first.
        oopsPresenter.SetRestrict(false);
        oopsPresenter.TryShowWindow(OopsReasonEnum.AlreadyConnection, "Already Connection", "system", "global", default).Forget();
    }
}
