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

    readonly Dictionary<CurrencyTypeEnum, long> playerCurrency = [];
    Dictionary<CurrencyTypeEnum, CurrencyData?> currencies = [];

    public void Initialize() => commandServer.RegisterHandler<OnSyncCurrencyCommand>(OnSyncCurrencyCommand);
    public void Dispose() => commandServer.UnregisterHandler<OnSyncCurrencyCommand>(OnSyncCurrencyCommand);

    public async Task LoadService(CancellationToken token)
    {
        currencies = (await gameDictionaryFactory.SpawnAsync<CurrencyTypeEnum, CurrencyData>("currency", token)).Data;
        playerCurrency.Clear();
    }

    public long GetMoney(CurrencyTypeEnum type) => playerCurrency.GetValueOrDefault(type);
    public bool CanPay(CurrencyTypeEnum type, int value) => GetMoney(type) >= value;
    public void AddMoney(CurrencyTypeEnum type, int amount) => Change(type, GetMoney(type) + amount);
    public void SetMoney(CurrencyTypeEnum type, int amount) => Change(type, amount);

    /// <summary>Fails when there is not enough.</summary>
    public void TakeMoney(CurrencyTypeEnum type, int amount)
    {
        if (!currencies.ContainsKey(type) && !playerCurrency.ContainsKey(type)) throw new ArgumentException($"User hasn't currency {type}");
        if (!CanPay(type, amount)) throw new ArgumentException($"No money {amount}/{GetMoney(type)}");
        Change(type, GetMoney(type) - amount);
    }

    public string? GetCurrencyIconPath(CurrencyTypeEnum type) => currencies.GetValueOrDefault(type)?.iconPath;
    public string? GetCurrencyDescriptionKey(CurrencyTypeEnum type) => currencies.GetValueOrDefault(type)?.description;

    void OnSyncCurrencyCommand(OnSyncCurrencyCommand command)
    {
        foreach (var (type, total) in command.data)
        {
            int waiting = rewardsController.CountWaiting(reward => reward.type == RewardTypeEnum.Currency && reward.currencyItem == type);
            long amount = total - waiting;
            playerCurrency[type] = amount;
            eventDispatcher.Trigger(new OnMoneyChanged(type, 0, amount));
        }
    }

    void Change(CurrencyTypeEnum type, long amount)
    {
        long old = GetMoney(type);
        playerCurrency[type] = amount;
        eventDispatcher.Trigger(new OnMoneyChanged(type, old, amount));
    }
}
