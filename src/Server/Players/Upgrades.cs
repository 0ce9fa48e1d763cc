using Halden.Data;
using Halden.Data.Inventory;
using Server.Host;

namespace Server.Players;

/// <summary>Raises the levels of cards.</summary>
public sealed class Upgrades(CardStore collection, WalletStore purse, Rewards rewards)
{
    [Answers]
    void Upgrade(CardLevelUpCommand command, Client client)
    {
        var card = collection.Get(client.Player, command.cardId.Value ?? "");
        int copies = 0;
        if (card.Level == 0 || collection.NextLevel(card) is not { } next || !next.price.All(CanPay))
        {
            // The client has upgraded already: this is how it learns the truth.
            collection.Send(client);
            return;
        }
        foreach (var item in next.price.Where(item => item.type == RewardTypeEnum.Currency)) purse.Take(client.Player, item.currencyItem, item.count);
        collection.Save(client.Player, card with { Level = card.Level + 1, Exp = card.Exp - copies });
        rewards.Give(client, next.rewards);

        bool CanPay(ItemData item) => item.type == RewardTypeEnum.Currency
            ? purse.Count(client.Player, item.currencyItem) >= item.count
            : (copies += item.count) <= card.Exp;
    }

    [Answers]
    void Send(ForceSyncCardsCommand _, Client client) => collection.Send(client);
}
