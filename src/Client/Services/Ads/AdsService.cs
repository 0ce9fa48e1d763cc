using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.Services.Ads;

public sealed class AdsService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;

    Dictionary<string, AdvertData.ActionData> actions = [];

    public async Task LoadService(CancellationToken token) =>
        actions = (await gameDictionaryFactory.SpawnAsync<AdvertData>("monetization", token)).Data.actions;

    /// <summary>A desktop has no films to show, so whoever offers one hides it.</summary>
    public bool IsAvailable(string actionId) => false;

    public string GetPlacementId(string actionId) =>
        actions.GetValueOrDefault(actionId)?.placementId ?? throw new ArgumentException("Ad action not found: " + actionId);
}
