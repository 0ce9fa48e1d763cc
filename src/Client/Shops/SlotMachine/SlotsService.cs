using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Requirements;

namespace Halden.Shops.SlotMachine;

/// <summary>What the toy machine can show, and what a turn costs.</summary>
public sealed class SlotsService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly RequirementController requirementController = null!;

    SlotsData data = new();
    PriceModel spinPrice = PriceModel.Empty;

    public async Task LoadService(CancellationToken token)
    {
        data = (await gameDictionaryFactory.SpawnAsync<SlotsData>("slots", token)).Data;
        spinPrice = new(data.spinPrice);
    }

    public PriceModel GetSpinPrice() => spinPrice;
    public bool IsSlotsUnlocked() => requirementController.IsRequirementCompleted(data.reqs);
}
