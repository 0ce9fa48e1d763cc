using Engine;
using Halden.Common;
using Halden.Data.Decks;
using Halden.Data.Flags;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Progression.TrophyRoad;
using Halden.Shops.PvpShop;
using Halden.Shops.SlotMachine;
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

    /// <summary>Whether all are met; none are always met.</summary>
    public bool IsRequirementCompleted(RequirementData[] reqs) => reqs.All(IsRequirementCompleted);

    public bool IsRequirementCompleted(RequirementData req) => req.type switch
    {
        RequirementTypeEnum.Rating => IsRatingReached(req, userController.Rating),
        RequirementTypeEnum.MaxRating => IsRatingReached(req, userController.MaxRating),
        RequirementTypeEnum.PlayerExp => RequirementHelper.CheckValue(req.action, req.count, userController.GetUserTotalExp()),
        RequirementTypeEnum.TrophyRoadClaimed => trophyRoadService.IsRewardClaimed(req.item ?? "", req.action ?? ""),
        RequirementTypeEnum.CardInDeck => deckService.GetActiveDeck().Contains(new CardId(req.item)),
        RequirementTypeEnum.MetaUnlock => IsMetaUnlock(dataParser.ParseEnum<MetaTypeEnum>(req.item ?? "")),
        RequirementTypeEnum.CardLevel => RequirementHelper.CheckValue(req.action, req.count, userCardsController.GetCardLevel(new(req.item))),
        RequirementTypeEnum.IsFlag => RequirementHelper.CheckValue(req.action, req.value, flagsController.GetFlagValue(req.section ?? "", req.item ?? "") ?? false),
        _ => throw new ArgumentOutOfRangeException("type", req.type, "Unknown requirement"),
    };

    public bool IsMetaUnlock(MetaTypeEnum meta)
    {
        switch (meta)
        {
            case MetaTypeEnum.Slots: return slotsService.IsSlotsUnlocked();
            case MetaTypeEnum.PvpShop: return pvpShopPresenter.IsPvpShopUnlocked();
            default:
                EngineConsole.LogError("Unknown meta type " + meta);
                return false;
        }
    }

    /// <summary>Before the profile has come no rating is known, and none is reached.</summary>
    static bool IsRatingReached(RequirementData req, int rating) => rating >= 0 && RequirementHelper.CheckValue(req.action, req.count, rating);
}
