using Halden.Common;
using Halden.Data.Cards;

namespace Halden.Cards.Inventory;

/// <param name="card">None: nothing is selected now.</param>
public sealed class OnInventoryCardSelected(ICard? card)
{
    public CardId CardId { get; } = card?.Id ?? default;
}
