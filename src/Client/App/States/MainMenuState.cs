/*
 * Starts the menu music, asks for the jackpot value and may show an offer, then waits for someone
 * to switch the state. It is a plain State, not a FlowState, since it has no work that leads on to
 * another state.
 */
using Engine;
using Halden.Match.Starts;
using Halden.Net;
using Halden.Services.Audio;
using Halden.Shops.OfferPopup;
using Halden.Shops.SlotMachine;
using Quillfen.Stratum.Logging;

namespace Halden.App.States;

/// <summary>The idle menu, from which every match starts.</summary>
public sealed class MainMenuState : State
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly OfferPopupPresenter offerPopupPresenter = null!;

    /// <summary>
    /// Lives from Enter to Exit and is null outside the menu.
    /// </summary>
    CancellationTokenSource? cts;

    public override Type[] Transitions =>
    [
        typeof(RestartState), typeof(LoadGameState), typeof(FindMatchState), typeof(StartTrainingState),
        typeof(StartTutorialState), typeof(StartPracticeState), typeof(StartPvEState), typeof(FindGuildMatchState),
    ];

    public override void Enter(State? prevState, object[] args)
    {
        EngineConsole.Log("=== MAIN MENU STATE ===");
        audioController.PlayMusic(AudioListEnum.MainMenu);
        commandServer.SendCommandAndForget<JackpotValueCommand>();
        cts = new();
        offerPopupPresenter.ShowIfNeedOnMainMenuEnter(cts.Token).Forget();
    }

    public override void Exit(State? nextState, object[] args)
    {
        // Tells an offer that is still being prepared to stop, so that it doesn't open over the
        // next state.
        cts?.Cancel();
        cts = null;
    }
}
