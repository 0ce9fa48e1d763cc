/*
 * Runs the popup that founds a guild, from the click to the payment. The view raises
 * onGuildCreate, CreateGuild checks the price and sends the wish, and the coins go and the window
 * closes after a success. The field creating holds the running attempt, so that clicks do not
 * overlap.
 */
using Engine;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Guilds.Commands;
using Halden.Ui;
using Halden.Ui.NotEnoughMoney;
using Quillfen.Stratum.Logging;

namespace Halden.Guilds.CreateGuildPopup;

/// <summary>Founds a guild. The server then pushes it to <see cref="GuildController"/>.</summary>
public sealed class CreateGuildPopupPresenter : BasePresenter<CreateGuildPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly GuildRequests requests = null!;
    [ZInject] readonly GuildService guildService = null!;
    [ZInject] readonly NotEnoughMoneyPopupPresenter notEnoughMoneyPopupPresenter = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;
    bool isFirst = true;
    /// <summary>
    /// Completed from the start, so the first click passes the check in OnGuildCreate.
    /// </summary>
    Task creating = Task.CompletedTask;

    public override UIFlags Flags => isFirst ? UIFlags.IgnoreTopBar : UIFlags.TopBar;
    public override UILayerEnum Layer => UILayerEnum.Popups;
    protected override string Key => settings.createGuildPopup;

    /// <summary>A first guild is free.</summary>
    public void SetFirstMode(bool isFirst) => this.isFirst = isFirst;

    public async Task CreateGuild(string name, int rating, PriceModel price, CancellationToken token)
    {
        if (!userInventoryController.CanSpendPrice(price))
        {
            // Looks for the first item that the player cannot pay, as the next popup offers that
            // one currency. If no single item is lacking, the attempt ends here.
            if (price.GetItems().FirstOrDefault(item => !userInventoryController.CanSpendOneItem(item)) is not { } lacking) return;
            EngineConsole.Log($"Not enough {lacking}");
            await notEnoughMoneyPopupPresenter.LoadAndShowWindow(lacking.currencyItem, token);
            return;
        }
        var wish = new CreateGuildCommand { name = name, reqRating = rating };
        // After a failure the popup stays open with its entries, and nothing has been spent.
        if (!await requests.Commit(wish, "Failed to create a guild", token)) return;
        userInventoryController.SpendPrice(price);
        CloseWindow();
    }

    protected override void OnShow()
    {
        // An empty price makes the view show its free button.
        view!.ClearGuild(isFirst ? [] : guildService.GetCreatePrice());
        view.onGuildCreate += OnGuildCreate;
    }

    /// <summary>
    /// Pairs with OnShow: without it a second showing would subscribe twice and one click would
    /// arrive twice.
    /// </summary>
    protected override void OnHide() => view!.onGuildCreate -= OnGuildCreate;

    void OnGuildCreate(string name, int rating, PriceModel price)
    {
        // A click while the last attempt still runs is dropped, or one guild could be asked for
        // and paid twice.
        if (!creating.IsCompleted) return;
        creating = CreateGuild(name, rating, price, requests.Connection);
        creating.Forget();
    }
}
