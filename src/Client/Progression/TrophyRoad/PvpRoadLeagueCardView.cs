/*
 * Shows one card among the unlocks of a league and opens the card popup when it is clicked.
 * ApplyCard fills in the texts first and the picture last, and keeps the card for the click
 * handler that Created attaches.
 */
using Engine;
using Halden.App;
using Halden.Cards.CardPopup;
using Halden.Data.Cards;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.TrophyRoad;

/// <summary>A card that a league brings. A click shows it at its highest level.</summary>
[Template("league_card")]
public sealed class PvpRoadLeagueCardView : Widget
{
    [ZInject] readonly CardPopupPresenter cardPopupPresenter = null!;
    readonly Card face = new(156);
    ICard? currentCard;

    public async Task ApplyCard(ICard card, CancellationToken cancellationToken)
    {
        Object.Name = $"card_{card.Id.Value}";
        // Kept before the picture is awaited, so a click already works while it loads.
        currentCard = card;
        face.Rarity = Rarity.Of(card.Rarity);
        face.manaLabel.Value = $"{card.RequiredMana}";
        face.Picture = await Assetry.LoadAssetAsync<Sprite>(card.Icon, this.GetTokenWithDestroy(cancellationToken));
    }

    public void OnPointerClick()
    {
        // Until ApplyCard has run there is no card to show, and a click does nothing.
        if (currentCard == null) return;
        cardPopupPresenter.LoadAndShowWindow(currentCard, interactable: false, maxLevel: true, Object.Life).Forget();
    }

    protected override Component Build() => Layers(face.Pin(.5f, .5f)).Size(UnlockSection.ItemWidth, UnlockSection.ItemHeight);

    protected override void Created() => Object.Add(new DefaultButton()).Clicked += OnPointerClick;
}
