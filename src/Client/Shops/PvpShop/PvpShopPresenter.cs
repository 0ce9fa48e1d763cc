using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Requirements;

namespace Halden.Shops.PvpShop;

/// <summary>The shop that duels open, level by level.</summary>
public sealed class PvpShopPresenter : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly RequirementController requirementController = null!;

    RequirementData[] reqs = [];
    int[] requiredLevelsExp = [];
    int currentExp;

    public async Task LoadService(CancellationToken token)
    {
        var data = (await gameDictionaryFactory.SpawnAsync<PvpShopEventsData>("pvp_shop", token)).Data;
        reqs = data.reqs;
        requiredLevelsExp = [.. data.pvpShopLevels.SelectMany(level => level.reqs).Select(req => req.count)];
    }

    public bool IsPvpShopUnlocked() => requirementController.IsRequirementCompleted(reqs);
    public void AddPvpShopExp(int amount) => currentExp += amount;
}
