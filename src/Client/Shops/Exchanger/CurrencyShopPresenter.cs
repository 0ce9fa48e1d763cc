/*
 * Runs the window where casino tokens are bought. LoadAndShowWindow loads the view, sets currency
 * and items, and then shows it; OnShow hands them to the view and listens for a confirmed
 * purchase, and Purchase sends the command and shows the rewards. The currency doubles as the
 * state: Unknown means that nothing is prepared, and OnHide sets it back.
 */
using System.Numerics;
using Engine;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Shops.SlotMachine;
using Halden.Ui;

namespace Halden.Shops.Exchanger;

/// <summary>Exchanges one currency for another.</summary>
public sealed class CurrencyShopPresenter : BasePresenter<CurrencyShopView>, IDefaultBindGlobal
{
    [ZInject] readonly PurchaseSender purchaseSender = null!;
    [ZInject] readonly RewardsPresenter rewardsPresenter = null!;
    [ZInject] readonly SlotsService slotsService = null!;

    ShopItemModel[] currentItems = [];
    CurrencyTypeEnum currentCurrency;

    public override UILayerEnum Layer => UILayerEnum.Foreground;
    public override UIFlags Flags => UIFlags.TopBar;
    public override bool TopBarHasMenu => false;
    protected override string Key => settings.currencyShop;

    /// <summary>
    /// Unknown must have a mode, as it is the value before the first load and after each hide.
    /// </summary>
    public override TopBarModeEnum TopBarMode => currentCurrency switch
    {
        CurrencyTypeEnum.Unknown => TopBarModeEnum.Default,
        CurrencyTypeEnum.CasinoToken => TopBarModeEnum.CasinoToken,
        CurrencyTypeEnum.PvpShop => TopBarModeEnum.PvpShop,
        _ => throw new ArgumentOutOfRangeException(nameof(currentCurrency), currentCurrency, "Unknown currency"),
    };

    public async Task LoadAndShowWindow(ExchangerTypeEnum type, CancellationToken token)
    {
        if (type != ExchangerTypeEnum.CasinoTokens) throw new ArgumentOutOfRangeException(nameof(type), type, "Unknown exchanger type");
        // Loading closes a window that is open already, which forgets its currency.
        if (!await LoadWindow(token)) return;
        // Both must be set before ShowWindow, since OnShow reads them.
        currentCurrency = CurrencyTypeEnum.CasinoToken;
        currentItems = [.. slotsService.GetExchangerItems()];
        ShowWindow();
    }

    public void OnItemPurchase(ShopItemModel item, Vector2 worldPos) => Purchase(item, worldPos, GetDisposeToken()).Forget();

    public async Task Purchase(ShopItemModel item, Vector2 worldPos, CancellationToken token)
    {
        bool isBought = await purchaseSender.Send(new PurchaseCurrencyCommand { packageId = item.Id }, item.GetPrices());
        // Rewards are shown only after the sender reports success.
        if (isBought) await rewardsPresenter.ShowQueued(worldPos, token);
    }

    protected override void OnShow()
    {
        // Leaves before subscribing, so an unprepared window shows no items and sells nothing.
        if (currentCurrency == CurrencyTypeEnum.Unknown)
        {
            view!.ClearItems();
            return;
        }
        view!.ApplyItems(currentCurrency, currentItems, GetDisposeToken()).Forget();
        view.onItemPurchase += OnItemPurchase;
    }

    protected override void OnHide()
    {
        currentCurrency = CurrencyTypeEnum.Unknown;
        // Balances OnShow; taking away a handler that was not added does nothing.
        view!.onItemPurchase -= OnItemPurchase;
    }
}
