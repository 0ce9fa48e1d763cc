/*
 * Keeps one model per card, rebuilt by each sync from the server and changed locally in between.
 * Rewards arrive from UserInventoryController through AddCardExp and UnlockCard. An upgrade starts
 * in PurchaseCardLevelUp, which pays through that same inventory and so comes back here to
 * TakeExp. The methods that change exp, level or lock trigger OnUserCardChanged afterwards. Before
 * the first sync there are no cards: questions are answered with locked, level 0 and exp 0, while
 * changes log an error or throw.
 */
using Engine;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Data.Requirements;
using Halden.Net;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Data.Inventory;

/// <summary>The player's collection: as the server sent it, with what was earned and upgraded since.</summary>
public sealed class UserCardsController : IDefaultBindGlobal, IInitializable, IDisposable
{
    /// <summary>
    /// Kept in the preferences, since the sync does not say whether a card is new; 1 means new.
    /// </summary>
    const string isNewKey = "card_{0}_is_new";

    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly CardService cardService = null!;
    /// <summary>
    /// The two classes hold each other, so neither can do without the other when a price is paid.
    /// </summary>
    [ZInject] readonly UserInventoryController userInventoryController = null!;
    [ZInject] readonly RequirementController requirementController = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly Preferences preferences = null!;

    readonly Dictionary<CardId, UserCardModel> userCards = [];

    /// <summary>How many upgrades the server has been told of since the program began.</summary>
    public int SentUpgrades { get; private set; }

    public void Initialize() => commandServer.RegisterHandler<OnSyncCardsCommand>(OnSyncCardsCommand);
    public void Dispose() => commandServer.UnregisterHandler<OnSyncCardsCommand>(OnSyncCardsCommand);

    /// <summary>
    /// A card is open only if it is known, not locked by the server, owned (level above 0) and has
    /// its requirements met.
    /// </summary>
    public bool IsCardLocked(CardId cardId) =>
        !userCards.TryGetValue(cardId, out var card) || card.IsLocked || card.Level == 0 || !requirementController.IsRequirementCompleted(card.Requirements);

    public bool IsCardNew(CardId cardId) => userCards.GetValueOrDefault(cardId)?.IsNew == true;

    public void MarkCardAsNotNew(CardId cardId)
    {
        if (userCards.TryGetValue(cardId, out var card)) SetNew(card, false);
        else EngineConsole.LogError($"Failed to mark card as not new: User card '{cardId}' not found");
    }

    /// <summary>The first condition of this kind that still locks the card.</summary>
    public RequirementData? GetLockRequirement(CardId cardId, RequirementData.RequirementTypeEnum type) =>
        userCards.GetValueOrDefault(cardId)?.Requirements.FirstOrDefault(req => req.type == type && !requirementController.IsRequirementCompleted(req));

    public int GetCardLevel(CardId cardId) => userCards.GetValueOrDefault(cardId)?.Level ?? 0;
    public int GetCardExp(CardId cardId) => userCards.GetValueOrDefault(cardId)?.Exp ?? 0;
    /// <summary>
    /// The caller supplies the amount, as no price is looked up here; an unknown card has too
    /// little even for 0.
    /// </summary>
    public bool HasExpForNextLevel(CardId cardId, int exp) => userCards.TryGetValue(cardId, out var card) && card.Exp >= exp;

    /// <summary>The copies that the next level takes; -1 when there is none.</summary>
    public int GetCardReqExp(ICard card) => GetCardReqExp(card, Math.Max(GetCardLevel(card.Id), cardService.GetCardFirstLevel(card.Rarity)));
    /// <summary>
    /// The price is filed under the level it leads to, hence the + 1. The result is -1 both without
    /// such a price and with a price that asks for no copies.
    /// </summary>
    public int GetCardReqExp(ICard card, int level) =>
        cardService.GetCardLevelPrice(card.Rarity, level + 1, out var price) ? price.GetAnyItem(RewardTypeEnum.CardExp)?.count ?? -1 : -1;

    public PriceModel GetCardPrice(ICard card) => GetCardPrice(card, GetCardLevel(card.Id));
    /// <summary>
    /// A card that is not owned is priced as if it had its first level: were that 3, level 0 would
    /// give the price of level 4. The price returned is shared by the rarity and is set to this
    /// card only until the next call for another one.
    /// </summary>
    public PriceModel GetCardPrice(ICard card, int level)
    {
        int nextLevel = Math.Max(level, cardService.GetCardFirstLevel(card.Rarity)) + 1;
        return cardService.GetCardLevelPrice(card.Rarity, nextLevel, out var price)
            ? price.SetCardItems(card.Id)
            : PriceModel.Empty;
    }

    /// <summary>Upgrades at once, without waiting for the server; false when the player can't pay.</summary>
    public bool PurchaseCardLevelUp(CardId cardId)
    {
        // Whatever can throw for a missing card or price comes before the first change, so a
        // failed call leaves the collection untouched.
        var userCard = userCards.GetValueOrDefault(cardId) ?? throw new ArgumentException($"No user card {cardId}");
        var card = cardService.GetCardSync(cardId) ?? throw new ArgumentException($"Unknown card {cardId}");
        if (!cardService.GetCardLevelPrice(card.Rarity, userCard.Level + 1, out var price))
            throw new ArgumentException($"No {userCard.Level + 1} level price for card '{cardId}'");
        // SetCardItems changes the price itself and returns the same object, so the SpendPrice
        // below also takes the copies from this card.
        if (!userInventoryController.CanSpendPrice(price.SetCardItems(cardId))) return false;

        // From level 0 the upgrade stays local: nothing is sent, and SentUpgrades does not count
        // it.
        if (userCard.Level != 0)
        {
            commandServer.SendCommandAndForget(new CardLevelUpCommand { cardId = cardId });
            SentUpgrades++;
        }
        // If the price has copies in it, TakeExp already triggers OnUserCardChanged here, with the
        // old level; the event below then follows with the new one.
        userInventoryController.SpendPrice(price);
        userCard.LevelUp();
        EngineConsole.Log($"Level up card '{cardId}' ({userCard.Level})");
        eventDispatcher.Trigger(new OnUserCardChanged(cardId));
        return true;
    }

    /// <summary>The first copy makes the card the player's own.</summary>
    public void AddCardExp(CardId cardId, int amount)
    {
        if (!userCards.TryGetValue(cardId, out var userCard))
        {
            EngineConsole.LogError($"Failed to add card exp: User card '{cardId}' not found");
            return;
        }
        if (userCard.Level == 0)
        {
            if (cardService.GetCardSync(cardId) is not { } card)
            {
                EngineConsole.LogError($"Failed to add card exp: Card '{cardId}' not found");
                return;
            }
            // Must come before the event, so that listeners see an owned card. The first copies
            // also count as exp in full: 3 copies give the first level and 3 exp.
            userCard.SetLevel(cardService.GetCardFirstLevel(card.Rarity));
            SetNew(userCard, true);
        }
        userCard.AddExp(amount);
        EngineConsole.Log($"Add {amount} exp to card '{cardId}' (level {userCard.Level}, exp {userCard.Exp})");
        eventDispatcher.Trigger(new OnUserCardChanged(cardId));
    }

    public void UnlockCard(CardId cardId)
    {
        if (!userCards.TryGetValue(cardId, out var card))
        {
            EngineConsole.LogError($"Failed to unlock card: User card '{cardId}' not found");
            return;
        }
        card.IsLocked = false;
        EngineConsole.Log($"Unlock card '{cardId}'");
        eventDispatcher.Trigger(new OnUserCardChanged(cardId));
    }

    /// <summary>
    /// Does not check that there is enough; CanSpendPrice has to be asked first.
    /// </summary>
    public void TakeExp(CardId cardId, int amount)
    {
        var card = userCards.GetValueOrDefault(cardId) ?? throw new ArgumentException($"User hasn't a card {cardId}");
        card.TakeExp(amount);
        EngineConsole.Log($"Take {amount} exp (total {card.Exp}) for '{cardId}'");
        eventDispatcher.Trigger(new OnUserCardChanged(cardId));
    }

    void OnSyncCardsCommand(OnSyncCardsCommand command)
    {
        // Copied before the Clear, as Values is only a view of the dictionary and would be empty
        // afterwards.
        var before = userCards.Values.ToArray();
        userCards.Clear();
        foreach (var (name, card) in command.data)
        {
            var cardId = new CardId(name);
            // Copies that the player has yet to be shown are held back from the server's exp,
            // because AddCardExp adds them later. With 12 from the server and 5 waiting, the card
            // has 7 now and 12 after the reward.
            int waiting = rewardsController.CountWaiting(reward => reward.type == RewardTypeEnum.CardExp && reward.item == name);
            bool isNew = preferences.GetInt(NewKey(cardId)) == 1;
            // While the first copies wait, a card that was at level 0 stays there, so that
            // AddCardExp still gives it its first level and marks it as new. On the first sync
            // nothing came before, and the server's level is taken as it is.
            bool isFirstCopyWaiting = waiting > 0 && Array.Exists(before, old => old.CardId == cardId && old.Level == 0);
            int level = isFirstCopyWaiting ? 0 : card.level;
            // A new model replaces the old one, so a UserCardModel must not be held across a sync.
            userCards[cardId] = new(cardId, level, card.exp - waiting, card.locked, isNew, cardService.GetReqs(cardId));
        }

        // When the server corrects a card, the views that show it have to be told.
        foreach (var old in before)
            if (userCards.TryGetValue(old.CardId, out var card) && (card.Level, card.Exp, card.IsLocked) != (old.Level, old.Exp, old.IsLocked))
                eventDispatcher.Trigger(new OnUserCardChanged(card.CardId));
    }

    void SetNew(UserCardModel card, bool isNew)
    {
        card.IsNew = isNew;
        preferences.Set(NewKey(card.CardId), isNew ? 1 : 0);
    }

    static string NewKey(CardId cardId) => string.Format(isNewKey, cardId);
}
