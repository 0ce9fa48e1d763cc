/*
 * The view of the home page: trophy road, active deck and a bottom row with the start button
 * between shop widgets. It starts no match itself but raises onStart, which HomePresenter handles
 * while the page is shown. Clicks on the deck it answers on its own, by opening a popup.
 */
using Engine;
using Halden.Cards.CardPopup;
using Halden.Cards.NotFullDeck;
using Halden.Data.Cards;
using Halden.Progression.TrophyRoad;
using Halden.Scenarios;
using Halden.Shops.OfferPopup;
using Halden.Shops.PvpShop;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Home;

[Template("home")]
public sealed class HomeView : BaseView
{
    [ZInject] readonly CardPopupPresenter cardPopupPresenter = null!;
    [ZInject] readonly NotFullDeckPopupPresenter notFullDeckPopupPresenter = null!;
    readonly HomeActiveDeckView activeDeckView = new();
    readonly KitButton startButton =
        new(Tone.Yellow, Row(12, Icon("battle", 100, 0, Tone.Yellow.Label), Label(Tone.Yellow, "home_btn_battle", 76)).Pad(16, 0, 24, 0))
        {
            Glows = true,
            Cut = 32,
        };

    public event Action? onStart;

    protected override Component Build() =>
        Column(24,
            new TrophyRoadWidgetView(),
            activeDeckView,
            Space(),
            Row(0, new ShopOfferWidgetsView(), startButton.Grow(), new PvpShopButton()).Height(172))
        .Pad(32, 148, 32, 234);

    protected override void Created()
    {
        // Added to the button's own object, under the name "home_battle".
        startButton.Object.Add(new TutorialUILocator("home_battle"));
        startButton.Clicked += () => onStart?.Invoke();
        activeDeckView.onCardClick += (_, card) => Explain(card).Forget();
    }

    /// <summary>
    /// An empty place comes as null and leads to the popup for a deck that is not full. A card
    /// opens its own popup, with interactable off. Both get this view's life as their token.
    /// </summary>
    Task Explain(ICard? card) =>
        card == null
            ? notFullDeckPopupPresenter.LoadAndShowWindow(Object.Life)
            : cardPopupPresenter.LoadAndShowWindow(card, interactable: false, Object.Life);
}
