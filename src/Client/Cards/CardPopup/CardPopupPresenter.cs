using Engine;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Ui;
using Halden.Ui.Main;

namespace Halden.Cards.CardPopup;

/// <summary>Tells what a card does, at the player's own level.</summary>
public sealed class CardPopupPresenter : BasePresenter<CardPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    ICard card = null!;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => settings.cardPopup;

    /// <summary>Does nothing while it shows a card already.</summary>
    public Task LoadAndShowWindow(ICard card, CancellationToken token)
    {
        if (IsShown) return Task.CompletedTask;
        this.card = card;
        return LoadAndShowWindow(token);
    }

    protected override void OnShow()
    {
        mainPresenter.LockScroll(this, true);
        view!.ApplyCard(card, userCardsController.GetCardLevel(card.Id));
    }

    protected override void OnHide() => mainPresenter.LockScroll(this, false);
}
