/*
 * Assembles the top bar: three counters, the menu button and the drop-down menu over a backdrop.
 * All opening and closing goes through ShowMenu, which also locks the scrolling of the main window
 * while the menu is open. MainPresenter tells the bar when to be blocked, and GuiController
 * whether the menu button belongs there. Both are asked again each time the bar is enabled.
 */
using Engine;
using Halden.Data;
using Halden.Progression.Rating;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.TopBar;

/// <summary>Level, currencies and menu, above the windows that ask for it. The window manager places it.</summary>
[Template("top_bar")]
public sealed class TopBarView : Widget
{
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    /// <summary>
    /// The first counter has no currency of its own and follows the mode of the window below.
    /// </summary>
    readonly WalletWidget auto = new(), soft = new(CurrencyTypeEnum.Soft), hard = new(CurrencyTypeEnum.Hard);
    readonly KitButton
        hamburgerButton = new(Tone.Slate, Icon("menu", 44)),
        practiceButton = Item("target", "menu_practice"),
        ratingButton = Item("crown", "menu_rating"),
        settingsButton = Item("settings", "menu_settings"),
        supportButton = Item("chat", "menu_support");
    readonly Button outside = new() { IsBackdrop = true };
    readonly Stack hamburgerPanel = Layers(), menu = Column(16), blocker = Layers();

    /// <summary>Closes the menu while it is open.</summary>
    public Button? EscapeButton => outside.IsEnabled ? outside : null;

    /// <summary>Opens the menu, or closes it.</summary>
    public void OnClick() => ShowMenu(!hamburgerPanel.Object.Active);
    public void OnHamburgerItemClick() => ShowMenu(false);
    public void SetBlocked(bool isBlocked) => blocker.Object.Active = isBlocked;

    protected override Component Build()
    {
        var bar = Layers(
            auto.Pin(0, .5f, 162, 0),
            soft.Pin(0, .5f, 461, 0),
            hard.Pin(0, .5f, 757, 0),
            hamburgerButton.Size(88, 88).Pin(0, .5f, 1004, 0),
            blocker.On(Dark(.5f)).Fill());
        // Items added here get the closing handler in Created without further work, as that looks
        // up the buttons below the menu.
        menu.With(practiceButton, ratingButton, settingsButton, supportButton).Pad(24).On(Plate()).Width(440);
        hamburgerPanel.With(outside.On(null).Fill(), Layers(menu.Pin(1, 1, -252, -146)).OnStage());
        return Layers(bar.Size(1080, 150).Pin(.5f, 1, 0, -75), hamburgerPanel.Fill());
    }

    protected override void Created()
    {
        Object.Add(new WalletWidgetAnimator([soft, hard, auto]));
        menu.Rect.Pivot = new(.5f, 1); // It hangs below its button, however many items it has.
        ShowMenu(false);
        hamburgerButton.Clicked += OnClick;
        outside.Clicked += () => ShowMenu(false);
        settingsButton.Object.Add(new SettingsButton());
        practiceButton.Object.Add(new PracticeButton());
        ratingButton.Object.Add(new RatingButton());
        supportButton.Object.Add(new SupportButton());
        // ShowMenu(false) has already hidden the panel, so inactive objects must be included or no
        // item would be found. Each item closes the menu besides doing its own work.
        foreach (var item in menu.Object.GetBelow<Button>(inactive: true)) item.Clicked += OnHamburgerItemClick;
    }

    protected override void Enabled()
    {
        hamburgerButton.Object.Active = guiController.TopBarHasMenu();
        mainPresenter.OnBlockTopBar += SetBlocked;
        // The event reports only changes, so the present state is fetched after subscribing.
        SetBlocked(mainPresenter.IsTopBarBlocked);
    }

    protected override void Disabled()
    {
        mainPresenter.OnBlockTopBar -= SetBlocked;
        // A bar that goes away with its menu open would otherwise leave the scroll locked.
        ShowMenu(false);
    }

    void ShowMenu(bool isShown)
    {
        hamburgerPanel.Object.Active = isShown;
        // The lock is taken in the name of this view, and released under the same name.
        mainPresenter.LockScroll(this, isShown);
    }

    static KitButton Item(string icon, string text) => new(Tone.Slate, Row(18, Icon(icon, 56), Label(Tone.Slate, text, 38), Space()).Pad(24, 0, 0, 0).Grow());
}
