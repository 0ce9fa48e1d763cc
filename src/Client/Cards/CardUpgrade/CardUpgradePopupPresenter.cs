using Engine;
using Halden.Cards.Inventory;
using Halden.Cards.RewardWindow;
using Halden.Data.Cards;
using Halden.Ui;

namespace Halden.Cards.CardUpgrade;

/// <summary>Celebrates the level that a card has just gained, then shows what came with it.</summary>
public sealed class CardUpgradePopupPresenter : BasePresenter<CardUpgradePopupView>, IDefaultBindGlobal
{
    [ZInject] readonly InventoryPresenter inventoryPresenter = null!;
    [ZInject] readonly RewardsPresenter rewardsPresenter = null!;
    ICard card = null!;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar | UIFlags.CloseAlready;
    protected override string Key => settings.cardUpgradePopup;

    /// <summary>To be called when the player's card already has its new level.</summary>
    public Task LoadAndShowWindow(ICard card, CancellationToken token)
    {
        this.card = card;
        return LoadAndShowWindow(token);
    }

    protected override void OnShow()
    {
        view!.onClose += OnViewClose;
        view.ApplyCard(card, GetDisposeToken()).Forget();
    }

    protected override void OnHide() => view!.onClose -= OnViewClose;

    void OnViewClose()
    {
        CloseWindow();
        if (inventoryPresenter.GetCard(card.Id) is { } item) rewardsPresenter.ShowQueued(item.Rect.Position, GetDisposeToken()).Forget();
    }
}
