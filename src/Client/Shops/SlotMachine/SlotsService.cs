/*
 * Holds the slot machine's loaded configuration and answers the view and the presenter from it.
 * LoadService must run first; until then the price, the patterns and the offers are empty
 * defaults. GetLine turns the pattern id of a spin into symbols and an outcome, and GetSymbols
 * supplies the sprites for those symbols, loaded once and then kept. Offers of the token shop join
 * the name and icon held here with the price and rewards from ExchangeService.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Requirements;
using Halden.Shops.Exchanger;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Shops.SlotMachine;

/// <summary>What the toy machine can show, and what a turn costs.</summary>
public sealed class SlotsService : IService
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly ExchangeService exchangeService = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly RequirementController requirementController = null!;

    SlotsData data = new();
    PriceModel spinPrice = PriceModel.Empty;
    Dictionary<string, SlotsData.ExchangeItemData> exchangerItems = [];
    Dictionary<string, Sprite>? cachedSymbols;
    bool isAdAvailable;

    public async Task LoadService(CancellationToken token)
    {
        data = (await gameDictionaryFactory.SpawnAsync<SlotsData>("slots", token)).Data;
        spinPrice = new(data.spinPrice);
        // The kept sprites belong to the former data; without this, GetSymbols would go on
        // returning them after a reload.
        cachedSymbols = null;
        // Throws if two offers share an exchange id.
        exchangerItems = data.exchangerItems.ToDictionary(item => item.exchangeId);
    }

    public PriceModel GetSpinPrice() => spinPrice;
    public bool IsSlotsUnlocked() => requirementController.IsRequirementCompleted(data.reqs);
    public bool IsSlotAdAvailable() => isAdAvailable;

    public void SetAdAvailable(bool available)
    {
        isAdAvailable = available;
        eventDispatcher.Trigger<OnSlotsAdAvailableChanged>();
    }

    /// <summary>
    /// Line patterns come before jackpots, and the view pairs the lines of its odds text with the
    /// ids in this order.
    /// </summary>
    public IEnumerable<string> GetAllPatternIds() => data.linePatterns.Keys.Concat(data.jackpotPatterns.Keys);
    /// <summary>
    /// A null id means there was no win; ContainsKey would throw on it.
    /// </summary>
    public bool IsJackpotPattern(string? patternId) => data.jackpotPatterns.ContainsKey(patternId ?? "");

    /// <summary>A symbol for each reel; none for the empty id of a loss.</summary>
    public string[]? GetLine(string? patternId, out SlotsSpinStateEnum spinState)
    {
        spinState = SlotsSpinStateEnum.None;
        if (string.IsNullOrEmpty(patternId)) return null;
        if (data.linePatterns.TryGetValue(patternId, out var pattern)) spinState = SlotsSpinStateEnum.Victory;
        else if (data.jackpotPatterns.TryGetValue(patternId, out pattern)) spinState = SlotsSpinStateEnum.Jackpot;
        else throw new ArgumentOutOfRangeException($"Unknown pattern id <{patternId}>");
        return pattern.line;
    }

    /// <summary>
    /// Throws when there are no jackpot patterns, since First needs one.
    /// </summary>
    public string[] GetRandomJackpotPatternSymbols() => data.jackpotPatterns.Values.Shuffle().First().line;

    public async Task<Dictionary<string, Sprite>> GetSymbols(CancellationToken token)
    {
        if (cachedSymbols != null) return cachedSymbols;
        // WhenAll returns the sprites in the order of the keys, so Zip can pair them with their
        // symbol ids. If a load fails, nothing is kept and the next call tries again.
        var sprites = await Task.WhenAll(data.blueprints.Values.Select(key => Assetry.LoadAssetAsync<Sprite>(key, token)));
        cachedSymbols = data.blueprints.Keys.Zip(sprites).ToDictionary();
        return cachedSymbols;
    }

    /// <summary>The numbers on those symbols of the small reel that nobody wins.</summary>
    public int GetMiniRewardTokenFakeValue() => data.pvpFakeValue;
    public int GetMiniRewardSoftFakeValue() => data.pvpSoftFakeValue;

    public IEnumerable<ShopItemModel> GetExchangerItems()
    {
        // Runs lazily, so prices and rewards are looked up anew at each enumeration.
        foreach (string id in exchangerItems.Keys)
        {
            if (GetExchangerItem(id) is { } item) yield return item;
            else EngineConsole.LogError($"Failed to find exchange '{id}'");
        }
    }

    /// <summary>An offer of the token shop; null for an unknown one.</summary>
    public ShopItemModel? GetExchangerItem(string exchangeId)
    {
        if (!exchangerItems.TryGetValue(exchangeId, out var item)) return null;
        if (!exchangeService.TryGetExchange(exchangeId, out var price, out var rewards)) return null;
        // A package without a price is free; an item without one would count as sold.
        return new(exchangeId, name: item.name, icon: item.icon, prices: [new(price, isPurchased: false)], rewards: rewards);
    }
}
