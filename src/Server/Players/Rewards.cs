using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Server.Content;
using Server.Host;

namespace Server.Players;

/// <summary>Gives players what they have earned, and tells them.</summary>
public sealed class Rewards(PlayerStore players, WalletStore purse, CardStore collection, Chests chests, Gifts gifts, GameContent content)
{
    readonly PlayerLevels levels = new(content.Record<PlayerLevelData>("player_level"));

    public void Give(Client client, params ItemData[] items)
    {
        items = Grant(client.Player, items);
        if (items.Length > 0) client.Send(new OnApplyRewardCommand { items = items });
    }

    /// <summary>Gives without a word: all that was still to be earned.</summary>
    public ItemData[] Grant(PlayerId player, params ItemData[] items) => [.. items.SelectMany(item => chests.Unpack(player, item)).Where(item => Grant(player, item))];

    /// <summary>False when there is nothing left to earn of it.</summary>
    bool Grant(PlayerId player, ItemData item)
    {
        switch (item.type)
        {
            case RewardTypeEnum.Currency: purse.Add(player, item.currencyItem, item.count); return true;
            case RewardTypeEnum.CardExp: collection.AddCopies(player, item.item!, item.count); return true;
            case RewardTypeEnum.CardUnlock: collection.Open(player, item.item!); return true;
            case RewardTypeEnum.ChestStart or RewardTypeEnum.ChestEnd: return true;
            case RewardTypeEnum.PlayerExp: return AddExp(players.Get(player), item.count);
            default: throw new NotSupportedException($"Nobody can be given {item}");
        }
    }

    bool AddExp(Player player, int amount)
    {
        if (levels.IsMax(player.Level)) return false;
        player.Exp += amount;
        int level = levels.GetLevel(player.Exp);
        for (; player.Level < level; player.Level++) gifts.Add(player.Id, content.Rules.levelGift);
        players.Save(player);
        return true;
    }
}
