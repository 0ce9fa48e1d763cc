/*
 * Keeps an amount, icon and description for each currency in one dictionary that the whole class
 * shares. LoadService fills it from the data files with every amount at 0, and then the sync
 * command from the server sets the amounts. Adding, setting, taking and syncing all end in Change,
 * which stores the new amount and announces it. The handler is registered in Initialize and must
 * be removed in Dispose with the same method.
 */
using Engine;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Net;
using Quillfen.Stratum.Events;

namespace Halden.Data.Wallet;

/// <summary>What the player owns in each currency: as the server sent it, with what was earned and paid since.</summary>
public sealed class WalletController : IService, IInitializable, IDisposable
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly RewardsController rewardsController = null!;

    readonly Dictionary<CurrencyTypeEnum, CurrencyInfo> playerCurrency = [];

    public void Initialize() => commandServer.RegisterHandler<OnSyncCurrencyCommand>(OnSyncCurrencyCommand);
    public void Dispose() => commandServer.UnregisterHandler<OnSyncCurrencyCommand>(OnSyncCurrencyCommand);

    public async Task LoadService(CancellationToken token)
    {
        var currencies = await gameDictionaryFactory.SpawnAsync<CurrencyTypeEnum, CurrencyData>("currency", token);
        // Clearing drops the amounts too, so a sync has to come after loading for its balances to
        // stand.
        playerCurrency.Clear();
        foreach (var (type, data) in currencies.Data)
            if (data != null) playerCurrency[type] = new(0, data.iconPath, Assetry.LoadSprite(data.iconPath), data.description);
    }

    /// <summary>
    /// A currency without an entry yields the default struct, so its amount reads as 0 and its icon
    /// as null.
    /// </summary>
    public long GetMoney(CurrencyTypeEnum type) => playerCurrency.GetValueOrDefault(type).Amount;
    public bool CanPay(CurrencyTypeEnum type, int value) => GetMoney(type) >= value;
    public void AddMoney(CurrencyTypeEnum type, int amount) => Change(type, GetMoney(type), GetMoney(type) + amount);
    public void SetMoney(CurrencyTypeEnum type, int amount) => Change(type, GetMoney(type), amount);

    /// <summary>Fails when there is not enough.</summary>
    public void TakeMoney(CurrencyTypeEnum type, int amount)
    {
        // Tells a currency without an entry apart from one whose balance is 0. Paying 50 out of 50
        // passes the next check and leaves 0.
        if (!playerCurrency.ContainsKey(type)) throw new ArgumentException($"User hasn't currency {type}");
        if (!CanPay(type, amount)) throw new ArgumentException($"No money {amount}/{GetMoney(type)}");
        Change(type, GetMoney(type), GetMoney(type) - amount);
    }

    public Sprite? GetCurrencyIcon(CurrencyTypeEnum type) => playerCurrency.GetValueOrDefault(type).Icon;
    public string? GetCurrencyIconPath(CurrencyTypeEnum type) => playerCurrency.GetValueOrDefault(type).IconPath;
    public string? GetCurrencyDescriptionKey(CurrencyTypeEnum type) => playerCurrency.GetValueOrDefault(type).Description;

    void OnSyncCurrencyCommand(OnSyncCurrencyCommand command)
    {
        foreach (var (type, total) in command.data)
        {
            int waiting = rewardsController.CountWaiting(reward => reward.type == RewardTypeEnum.Currency && reward.currencyItem == type);
            // What still waits as a reward is held back from the total: 500 with 40 waiting is
            // stored as 460.
            Change(type, 0, total - waiting);
        }
    }

    void Change(CurrencyTypeEnum type, long old, long amount)
    {
        // Stored before the event goes out, so a listener that calls GetMoney already reads the
        // new amount.
        playerCurrency[type] = playerCurrency.GetValueOrDefault(type) with { Amount = amount };
        eventDispatcher.Trigger(new OnMoneyChanged(type, old, amount));
    }

    /// <summary>A currency that the data files don't list has an amount alone.</summary>
    readonly record struct CurrencyInfo(long Amount, string? IconPath, Sprite? Icon, string? Description);
}
