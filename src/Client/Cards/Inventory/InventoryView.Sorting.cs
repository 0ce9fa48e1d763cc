/*
 * Orders the cards of the inventory page. The mode is kept only in the preferences, so
 * CurrentSortMode reads the last choice each time; the sort button steps it on, saves it and
 * refills the open cards. Open cards sort by the mode and then a tie-break, locked ones by
 * required rating and then id.
 */
using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Progression.TrophyRoad;

namespace Halden.Cards.Inventory;

public sealed partial class InventoryView
{
    const string sortPrefKey = "inventory_sort_mode";
    static readonly string[] sortLabelKeys = ["deck_inventory_sort_mana", "deck_inventory_sort_time", "deck_inventory_sort_rarity"];

    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly TrophyRoadService trophyRoadService = null!;

    enum SortMode { Mana, Time, Rarity }

    /// <summary>
    /// Forces a stored number into range: -1 becomes 0, and 5 becomes 5 % 3 = 2, Rarity. The enum
    /// and sortLabelKeys must keep the same order and length.
    /// </summary>
    SortMode CurrentSortMode => (SortMode)(Math.Max(0, preferences.GetInt(sortPrefKey)) % sortLabelKeys.Length);

    public int SortCards(ICard card) => CurrentSortMode switch
    {
        SortMode.Mana => card.RequiredMana,
        SortMode.Time => trophyRoadService.GetCardRequirements(card.Id)
            .Where(requirement => requirement.type == RequirementData.RequirementTypeEnum.MaxRating)
            .Sum(requirement => requirement.count),
        _ => (int)card.Rarity,
    };

    /// <summary>
    /// Mana is already the first key in its own mode, so there the id breaks ties.
    /// </summary>
    public IComparable ThenSortCards(ICard card) => CurrentSortMode == SortMode.Mana ? card.Id : card.RequiredMana;

    /// <summary>The rating that opens the card; -1 for one that only waits to be claimed.</summary>
    public int SortClosedCards(ICard card) =>
        userCardsController.GetLockRequirement(card.Id, RequirementData.RequirementTypeEnum.MaxRating)?.count ?? -1;

    public CardId ThenSortClosedCards(ICard card) => card.Id;

    public void UpdateSortButton() => sortLabel.Value = localizationService.LocalizedOrKey(sortLabelKeys[(int)CurrentSortMode]);

    /// <summary>The one order of the open cards; equal ones stand as in the catalogue.</summary>
    IEnumerable<ICard> SortedOpenCards() =>
        allCards.Where(card => !userCardsController.IsCardLocked(card.Id)).OrderBy(SortCards).ThenBy(ThenSortCards);

    void OnSortClick()
    {
        // After Rarity, (2 + 1) % 3 = 0 leads back to Mana.
        preferences.Set(sortPrefKey, ((int)CurrentSortMode + 1) % sortLabelKeys.Length);
        preferences.Save();
        UpdateSortButton();
        ShowOpenCards();
        eventDispatcher.Trigger(new OnInventoryCardSelected(null));
    }
}
