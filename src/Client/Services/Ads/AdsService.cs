using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.Services.Ads;

public sealed class AdsService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly IRewardedVideos rewardedVideos = null!;

    Dictionary<string, AdvertData.ActionData> actions = [];

    public async Task LoadService(CancellationToken token) =>
        actions = (await gameDictionaryFactory.SpawnAsync<AdvertData>("monetization", token)).Data.actions;

    /// <summary>Whoever offers a film hides it when there is none to show.</summary>
    public bool IsAvailable(string actionId) => actions.ContainsKey(actionId) && rewardedVideos.IsAvailable;

    public string GetPlacementId(string actionId) =>
        actions.GetValueOrDefault(actionId)?.placementId ?? throw new ArgumentException("Ad action not found: " + actionId);
}
