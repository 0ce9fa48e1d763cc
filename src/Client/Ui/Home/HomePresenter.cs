using Engine;
using Halden.App.States;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Scenarios;
using Halden.Services.Localization;
using Halden.Ui.Hint;
using Halden.Ui.Main;

namespace Halden.Ui.Home;

/// <summary>The page that the game opens with: the active deck and the way into battle.</summary>
public sealed class HomePresenter : SimplePresenter<HomeView>, IDefaultBindGlobal
{
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly GlobalStateController globalStateController = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;

    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.home;

    protected override void OnShow() => view!.onStart += OnStart;
    protected override void OnHide() => view!.onStart -= OnStart;

    /// <summary>Into battle, or into the mission that waits for this button.</summary>
    void OnStart()
    {
        if (scenarioService.MissionPvP is { } mission)
        {
            if (!scenarioService.AutostartMission) return;
            if (scenarioService.GetMission(mission)!.IsAllowNotFullDeck || ValidateDeck())
                globalStateController.StartMission(mission);
        }
        else if (ValidateDeck()) globalStateController.FindMatch();
    }

    /// <summary>False for a deck with empty places. Then a hint leads the player to his cards.</summary>
    public bool ValidateDeck()
    {
        if (deckService.GetActiveDeck().IsValid()) return true;
        eventDispatcher.Trigger(new OnMainScrollHighlight(MainScrollTabEnum.Inventory, 5));
        hintPresenter.Say("hint_not_full_deck", HintTypeEnum.Bad);
        return false;
    }
}
