using Engine;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Match;
using Halden.Net;
using Halden.Shops.OfferPopup;
using Halden.Shops.Offers;
using Halden.Shops.SlotMachine;
using Halden.Ui;
using Halden.Ui.Load;
using Halden.Ui.Main;
using Quillfen.Stratum.Logging;

namespace Halden.App.States;

/// <summary>The way back from a battle.</summary>
public sealed class LoadMainMenuState : FlowState
{
    const double patience = 10;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly LoadPresenter loadPresenter = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly OfferPopupPresenter offerPopupPresenter = null!;
    [ZInject] readonly SceneController sceneController = null!;
    [ZInject] readonly SlotsPresenter slotsPresenter = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;

    public override Type[] Transitions => [typeof(RestartState), typeof(MainMenuState)];
    protected override string Area => "load main menu state";

    public override void Enter(State? prevState, object[] args)
    {
        EngineConsole.Log("=== LOAD MAIN MENU STATE ===");
        base.Enter(prevState, args);
    }

    protected override async Task Load(CancellationToken token)
    {
        guiController.CloseAll(UILayerEnum.Load);
        await loadPresenter.TryLoadAndShowWindow(token);
        RequestUserAndCards();
        var lastSync = commandServer.SendCommandWithTransaction<ForceSyncOffersCommand>(default);
        double latest = clock.Unscaled + patience;
        await sceneController.ChangeScene("mainmenu", silent: false);
        // A sync that came later would undo what the player has done in the menu by then.
        await Wait.Until(() => lastSync.IsCompleted || clock.Unscaled >= latest, token);
        if (!lastSync.IsCompleted) SyncAgainAfter(lastSync).Forget();
        await mainPresenter.LoadAndShowWindow(token);
        if (gameService is { GameMode: GameModeEnum.Default, RequireShowSlots: true })
        {
            gameService.RequireShowSlots = false;
            await slotsPresenter.LoadAndShowWindow(token);
        }
        else if (gameService.GameMode == GameModeEnum.PvE) mainPresenter.JumpTo(MainScrollTabEnum.Survival, immediate: true);
        await offerPopupPresenter.LoadIfNeed(token);
        loadPresenter.CloseWindow();
        Parent.SwitchState<MainMenuState>();
    }

    void RequestUserAndCards()
    {
        commandServer.SendCommandAndForget<ForceSyncUserCommand>();
        commandServer.SendCommandAndForget<ForceSyncCardsCommand>();
    }

    /// <summary>
    /// In the menu the player may have upgraded a card, of which the late syncs don't know yet. The profile is asked for only
    /// once: each one takes the experience that waits while the player looks at an upgrade.
    /// </summary>
    async Task SyncAgainAfter(Task<bool> lateSync)
    {
        if (!await lateSync) return;
        await commandServer.SendCommandAndForget<ForceSyncUserCommand>();
        int known;
        do known = userCardsController.SentUpgrades;
        while (await commandServer.SendCommandWithTransaction<ForceSyncCardsCommand>(default) && userCardsController.SentUpgrades != known);
    }
}
