/*
 * Decides whether conditions from the data hold at the moment of the call. A list goes through the
 * check for a single condition, which picks its source by type: rating, experience, cards, deck,
 * flags, trophy road, regions or what the main window shows. Numbers and flags are then compared
 * by RequirementHelper. No result is kept here, so callers have to ask again after something has
 * changed.
 */
using Engine;
using Halden.Common;
using Halden.Data.Decks;
using Halden.Data.Flags;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Progression.TrophyRoad;
using Halden.Pve;
using Halden.Scenarios;
using Halden.Shops.PvpShop;
using Halden.Shops.SlotMachine;
using Halden.Ui.Main;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Data.RequirementData;

namespace Halden.Data.Requirements;

/// <summary>Tests conditions out of the data against what the player has and sees right now.</summary>
public sealed class RequirementController : IDefaultBindGlobal
{
    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly UserController userController = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly FlagsController flagsController = null!;
    [ZInject] readonly TrophyRoadService trophyRoadService = null!;
    [ZInject] readonly SlotsService slotsService = null!;
    [ZInject] readonly PvpShopPresenter pvpShopPresenter = null!;
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;

    /// <summary>Whether all are met; none are always met.</summary>
    public bool IsRequirementCompleted(RequirementData[] reqs) => reqs.All(IsRequirementCompleted);

    /// <summary>
    /// The type decides which fields count. CardLevel with action "&gt;=" and count 3 is met at
    /// level 3 but not at level 2, while CardInDeck looks at the item alone. A flag without a value
    /// counts as false, so "=" with value false is met by it. A type without an arm, such as
    /// Unknown, throws instead of counting as unmet.
    /// </summary>
    public bool IsRequirementCompleted(RequirementData req) => req.type switch
    {
        RequirementTypeEnum.Rating => IsRatingReached(req, userController.Rating),
        RequirementTypeEnum.MaxRating => IsRatingReached(req, userController.MaxRating),
        RequirementTypeEnum.PlayerExp => RequirementHelper.CheckValue(req.action, req.count, userController.GetUserTotalExp()),
        RequirementTypeEnum.ShowMainWindow => mainPresenter.IsTab(dataParser.ParseEnum<MainScrollTabEnum>(req.item ?? "")) && !mainPresenter.HasOverlay(),
        RequirementTypeEnum.HasUIElement => scenarioService.TryGetUIElement(req.item ?? "", out var element) && element.Object.IsLive,
        RequirementTypeEnum.IsRegionCompleted => IsRegionCompleted(req.item ?? ""),
        RequirementTypeEnum.TrophyRoadClaimed => trophyRoadService.IsRewardClaimed(req.item ?? "", req.action ?? ""),
        RequirementTypeEnum.CardInDeck => deckService.GetActiveDeck().Contains(new CardId(req.item)),
        RequirementTypeEnum.MetaUnlock => IsMetaUnlock(dataParser.ParseEnum<MetaTypeEnum>(req.item ?? "")),
        RequirementTypeEnum.HasMatchInProgress => HasMatchInProgress(dataParser.ParseEnum<GameModeEnum>(req.item ?? ""), req.action),
        RequirementTypeEnum.CardLevel => RequirementHelper.CheckValue(req.action, req.count, userCardsController.GetCardLevel(new(req.item))),
        RequirementTypeEnum.IsFlag =>
            RequirementHelper.CheckValue(req.action, req.value, flagsController.GetFlagValue(req.section ?? "", req.item ?? "") ?? false),
        _ => throw new ArgumentOutOfRangeException("type", req.type, "Unknown requirement"),
    };

    public bool IsMetaUnlock(MetaTypeEnum meta)
    {
        switch (meta)
        {
            case MetaTypeEnum.Slots: return slotsService.IsSlotsUnlocked();
            // One opened region is enough; without any regions the answer is false.
            case MetaTypeEnum.PvE: return pveService.GetAllRegions().Any(region => region.IsOpened);
            case MetaTypeEnum.PvpShop: return pvpShopPresenter.IsPvpShopUnlocked();
            // An unlisted value is logged and counts as locked, whereas an unlisted requirement
            // type throws.
            default:
                EngineConsole.LogError("Unknown meta type " + meta);
                return false;
        }
    }

    /// <param name="action">"not" asks for the contrary.</param>
    public bool HasMatchInProgress(GameModeEnum mode, string? action)
    {
        // Two booleans are compared. With a current region and no action, false == false gives
        // true: a match is in progress. With "not" it's false == true, so the condition fails, and
        // it's met only when the region id is null or empty. Any action other than "not" counts as
        // the plain question.
        if (mode == GameModeEnum.PvE) return string.IsNullOrEmpty(pveService.GetCurrentRegionId()) == (action == "not");
        EngineConsole.LogError("Not supported game mode: " + mode);
        return false;
    }

    /// <summary>
    /// A region that can't be found is logged and counts as not completed, so the condition stays
    /// unmet without an exception.
    /// </summary>
    bool IsRegionCompleted(string regionId)
    {
        if (pveService.GetRegion(regionId) is { } region) return region.IsCompleted;
        EngineConsole.LogError($"Failed to check requirement: Region '{regionId}' not found");
        return false;
    }

    /// <summary>Before the profile has come no rating is known, and none is reached.</summary>
    static bool IsRatingReached(RequirementData req, int rating) => rating >= 0 && RequirementHelper.CheckValue(req.action, req.count, rating);
}
