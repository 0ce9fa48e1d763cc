/*
 * Opens popups and the settings window through their presenters, with fixed arguments in place of
 * what the game would pass. Where a presenter has separate steps, or a hint needs a window beneath
 * it, the steps are awaited in order.
 */
using Halden.Cards.CardPopup;
using Halden.Cards.NotFullDeck;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Ui.Hint;
using Halden.Ui.Main;
using Halden.Ui.MessagePopup;
using Halden.Ui.NotEnoughMoney;
using Halden.Ui.Settings;

namespace Gallery.Ui;

static class Popups
{
    [Exhibit("settings", typeof(SettingsView))]
    static Task Settings(SettingsPresenter presenter, Engine.SystemEvents system)
    {
        // Replaces the notifier with one that does nothing, before the window opens, so that
        // notifications raised from the settings go nowhere.
        system.Notifier = (_, _) => { };
        return presenter.LoadAndShowWindow(default);
    }

    [Exhibit("message", typeof(MessagePopupView))]
    static async Task Message(MessagePopupPresenter presenter)
    {
        // Loading and showing are separate calls here, and the load is awaited so that ShowAndWait
        // finds its window. The strings it gets are text keys, not texts.
        await presenter.LoadWindow(default);
        await presenter.ShowAndWait("iosPermissionTitle", "iosPermissionMessage", "general_btn_ok", default);
    }

    [Exhibit("not_enough_money", typeof(NotEnoughMoneyPopupView))]
    static Task NotEnoughMoney(NotEnoughMoneyPopupPresenter presenter) => presenter.LoadAndShowWindow(CurrencyTypeEnum.Hard, default);

    [Exhibit("not_full_deck_popup", typeof(NotFullDeckPopupView))]
    static Task NotFullDeck(NotFullDeckPopupPresenter presenter) => presenter.LoadAndShowWindow(default);

    [Exhibit("hint", typeof(HintView), After = 2)]
    static async Task Hint(MainPresenter main, HintPresenter presenter)
    {
        // The hint is said only after the main window is up, so that it has a page to appear over.
        await main.LoadAndShowWindow(default);
        presenter.Say("merge_accounts_description", HintTypeEnum.Bad);
    }
}
