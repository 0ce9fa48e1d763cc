using Engine;
using Halden.App;
using Halden.Data;
using Halden.Services.Ads.Practice;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Services.Ads;

/// <summary>Knows which film belongs to which action, and whether one can be shown now.</summary>
public sealed class AdsService : IService
{
    const string alwaysAvailableKey = "ads_debug_always_available";

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly PracticeFilms sdk = null!;
    [ZInject] readonly Preferences preferences = null!;

    Dictionary<string, string> actionToPlacement = [];

    /// <summary>The two switches of the debug console; they are only kept.</summary>
    public bool IsDebugAvailable { get; private set; }
    public bool IsDebugAlwaysAvailable { get; private set; }

    public async Task LoadService(CancellationToken token)
    {
        var monetization = await gameDictionaryFactory.SpawnAsync<AdvertData>("monetization", token);
        actionToPlacement = monetization.Data.actions.ToDictionary(action => action.Key, action => action.Value.placementId);
    }

    /// <summary>Whoever offers a film hides it when there is none to show.</summary>
    public bool IsAvailable(string actionId) => actionToPlacement.ContainsKey(actionId) && sdk.IsRewardedVideoAvailable;

    public bool HasPlacement(string placementId) => actionToPlacement.ContainsValue(placementId);

    public string GetPlacementId(string actionId) =>
        actionToPlacement.GetValueOrDefault(actionId) ?? throw new ArgumentException("Ad action not found: " + actionId);

    /// <summary>Always empty: only the server knows what a film brings.</summary>
    public List<ItemData> GetRewards(string actionId) => [];

    public void SetDebugAvailable(bool isAvailable)
    {
        EngineConsole.Log($"Set ads debug available {isAvailable}");
        IsDebugAvailable = isAvailable;
        eventDispatcher.Trigger<OnAdsRewardedViewUpdated>();
    }

    public void SetDebugAlwaysAvailable(bool isAvailable)
    {
        IsDebugAlwaysAvailable = isAvailable;
        preferences.Set(alwaysAvailableKey, isAvailable ? 1 : 0);
    }
}
