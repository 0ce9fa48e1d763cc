/*
 * Holds the actions that change the player's ratings, cards, rewards and progress. Most send a
 * debug command, and several follow it with sync commands for the data it touches, which have to
 * come second to bring the new values. OpenAllCards works differently: it also changes the
 * inventory on the client, because it buys levels without waiting for the server.
 */
using Engine;
using Halden.Cards.Chests;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Developer.Commands;
using Halden.Pve;
using Halden.Scenarios;
using Halden.Services.Localization;
using Quillfen.Stratum.Logging;

namespace Halden.Developer.Panel;

// The functions that change what the player has and has reached.
public sealed partial class DebugView
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly ChestsService chestsService = null!;
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly TutorialController tutorialController = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;

    /// <summary>
    /// HasGame is asked first, so the mode is read only while there is a game.
    /// </summary>
    bool IsInSurvival => gameService.HasGame && gameService.GameMode == GameModeEnum.PvE;

    public void SetRating(int value)
    {
        Send(new DebugSetRatingCommand(value));
        Send(new ForceSyncUserCommand());
        SyncSurvival();
        Send(new ForceSyncCardsCommand());
    }

    public void SetMaxRating(int value)
    {
        Send(new DebugSetMaxReachedRating(value));
        Send(new ForceSyncUserCommand());
        SyncSurvival();
    }

    public void SetFallProofRating(int value)
    {
        Send(new DebugSetFallproofRating(value));
        Send(new ForceSyncUserCommand());
    }

    public void SetLanguage(string key)
    {
        // Only the preference is written. Nothing here reloads the texts that are already shown,
        // so the message points to the restart.
        preferences.Set(Locale.PreferenceKey, key);
        Say($"The language is {key} after the next restart");
    }

    public void AddCardExp(string cardId, int value) => Send(new DebugApplyRewardsCommand(new ItemData(new CardId(cardId), value)));

    /// <summary>Opens every card and buys its next level, if it has one.</summary>
    public void OpenAllCards()
    {
        Send(new DebugCardsUnlockCommand());
        foreach (var card in cardService.GetCards())
        {
            var price = userCardsController.GetCardPrice(card).GetItems();
            // Without price items there is no next level to buy, so no purchase is tried.
            if (price.Length == 0) continue;
            // Card experience is granted in every case, other items only if the player cannot pay
            // them. For a price of 50 experience and 200 coins, a player with 300 coins gets just
            // the experience; one with 100 coins gets the full 200 as well, not the missing 100.
            foreach (var item in price)
                if (item.type == RewardTypeEnum.CardExp || !userInventoryController.CanSpendOneItem(item)) GrantAtOnce(item);
            PurchaseCardLevelUp(card.Id);
        }
        Say("All cards opened");
    }

    public void GetChestReward()
    {
        // If there is a chest at index 1, index 0 is taken to exist as well, so Chest can do
        // without a null check.
        if (!Needs(chestsService.GetChest(1) != null, "The game has fewer than two chests")) return;
        Send(new DebugApplyRewardsCommand([Chest(0), Chest(1)]));

        ItemData Chest(int index) => new(RewardTypeEnum.Chest, 1) { item = chestsService.GetChest(index)!.ChestId };
    }

    public void GetJackpotSlots() => slotsPresenter.GetJackpot();
    public void OpenAllRegions() => Send(new DebugPvEOpenAllRegions());
    public void SkipPveOpenTime() => Send(new DebugPvESkipOpenRegionTime());

    public void ResetPlayerLevel()
    {
        Send(new DebugResetPlayerLevelCommand());
        Send(new ForceSyncUserCommand());
    }

    public void ResetSurvival()
    {
        Send(new DebugPvEResetCommand());
        SyncSurvival();
    }

    public void SkipTutorial() => tutorialController.SkipTutorial();
    public void SetPvpShopExp(int value) => Send(new DebugSetPvPShopExp(value));
    public void RecalcBiomes() => Send(new DebugRecalcBiomesCommand());
    public void SetPveProgress(int region) => Send(new DebugPvESetProgressCommand(region));

    public void GetPveReward()
    {
        Send(new GetPveRewardsCommand { matchKey = pveService.GetExistsMatchKey() });
        SyncSurvival(); // The road would go on showing the match that has been paid.
    }

    /// <summary>
    /// The result is only logged, so a failed purchase does not stop OpenAllCards from going on to
    /// the next card.
    /// </summary>
    void PurchaseCardLevelUp(CardId cardId) =>
        EngineConsole.Log($"Purchase {(userCardsController.PurchaseCardLevelUp(cardId) ? "successfully" : "failed")}");

    /// <summary>On both sides, without waiting for the server.</summary>
    void GrantAtOnce(ItemData item)
    {
        // The client's inventory comes first, because OpenAllCards buys from it right after this
        // call. The command then grants the same item on the server, marked as Mirrored since the
        // client already has it.
        userInventoryController.AddItem(item);
        Send(new DebugApplyRewardsCommand(new ItemData(item.type, item.count) { item = item.item, source = DebugApplyRewardsCommand.Mirrored }));
    }

    /// <summary>In a survival match the sync would make the client forget its region. The end of the match brings one anyway.</summary>
    void SyncSurvival()
    {
        if (!IsInSurvival) Send(new ForceSyncPveCommand());
    }
}
