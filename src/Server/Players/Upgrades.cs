using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Server.Host;

namespace Server.Players;

/// <summary>Raises the levels of cards.</summary>
public sealed class Upgrades(CardStore cards, WalletStore wallets, Rewards rewards)
{
    [Answers]
    void Upgrade(CardLevelUpCommand command, Client client)
    {
        var card = cards.Get(client.Player, command.cardId.Value ?? "");
        var next = cards.NextLevel(card);
        if (card.Level == 0 || next is null || !rewards.CanPay(client.Player, PriceOf(next, card)))
            throw new Refusal($"'{card.Card}' can't be upgraded") { Correction = TakeBack };
        rewards.Sell(client, PriceOf(next, card), next.rewards, onPaid: () => cards.RaiseLevel(client.Player, card.Card));
    }

    /// <summary>The client has raised the level and paid already.</summary>
    void TakeBack(Client client)
    {
        wallets.Send(client);
        cards.Send(client);
    }

    /// <summary>Prices are listed by rarity, so their copies name no card.</summary>
    static ItemData[] PriceOf(LevelUpData level, OwnedCard card) =>
        [.. level.price.Select(item => item.type == RewardTypeEnum.CardExp ? new(new CardId(card.Card), item.count) : item)];
}
