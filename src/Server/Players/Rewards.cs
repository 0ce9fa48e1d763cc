using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Server.Content;
using Server.Host;
using Server.Shops;

namespace Server.Players;

/// <summary>
/// Every grant and every purchase goes through here. The client adds rewards to its mirror when it shows them and
/// takes prices off by itself, so no sync of wallet, cards or profile may go with them: it would count them twice.
/// </summary>
public sealed class Rewards(
    PlayerStore players, WalletStore wallets, CardStore cards, Chests chests, GiftStore gifts, PvpShopStore pvpShop, GameContent content)
{
    readonly PlayerLevels levels = new(content.Record<PlayerLevelData>("player_level"));

    /// <summary>Raised with what <see cref="Give"/> has granted, before the client hears of it.</summary>
    public event Action<Client, ItemData[]>? Giving;

    /// <param name="price">Currencies and copies of named cards; an empty one is free.</param>
    public bool CanPay(PlayerId player, ItemData[] price) => FindShortage(player, price) is null;

    /// <summary>
    /// A purchase: takes the price, runs <paramref name="onPaid"/>, gives the goods. The commit follows when the answering
    /// method returns. A price that the player can't pay is a <see cref="Refusal"/>.
    /// </summary>
    /// <param name="onPaid">The feature's own record and push, which has to arrive before "apply_rewards".</param>
    public void Sell(Client client, ItemData[] price, ItemData[] goods, Action? onPaid = null)
    {
        if (FindShortage(client.Player, price) is { } shortage) throw new Refusal($"There is not enough {shortage}");
        foreach (var item in price) Take(client.Player, item);
        onPaid?.Invoke();
        Give(client, goods);
    }

    /// <summary>Grants items and sends them as one "apply_rewards".</summary>
    public void Give(Client client, params ItemData[] items)
    {
        var granted = Grant(client.Player, items);
        Giving?.Invoke(client, granted);
        Show(client, granted);
    }

    /// <summary>Keeps items as one gift. They are granted only when it is handed out.</summary>
    public void GiveAtHome(PlayerId player, params ItemData[] items) => gifts.Add(player, items);

    /// <summary>Takes such a gift back; false when it was handed out.</summary>
    public bool TakeBack(PlayerId player, params ItemData[] items) => gifts.TakeBack(player, items);

    /// <summary>Grants items and sends nothing: the client learns of them by <see cref="Show"/> or at its next login.</summary>
    /// <returns>What the player really got: it is unpacked, and experience at the last level left out.</returns>
    public ItemData[] Grant(PlayerId player, params ItemData[] items)
    {
        var granted = new List<ItemData>();
        foreach (var item in items.SelectMany(item => chests.Unpack(player, item)))
        {
            if (item.type == RewardTypeEnum.PlayerExp && levels.IsMax(players.Get(player).Level)) continue;
            Add(player, item);
            granted.Add(item);
        }
        return [.. granted];
    }

    /// <summary>Sends what was granted before as one "apply_rewards".</summary>
    public static void Show(Client client, ItemData[] granted)
    {
        if (granted.Length > 0) client.Send(new OnApplyRewardCommand { items = granted });
    }

    /// <summary>The same, but the client adds it to its mirror at once and shows nothing.</summary>
    public static void Credit(Client client, ItemData[] granted)
    {
        if (granted.Length > 0) client.Send(new OnApplyRewardCommand { items = granted, isSilent = true });
    }

    /// <summary>Gives all gifts that wait and that this version of the game knows, each as an "apply_rewards" of its own.</summary>
    [AtLogin(Stage.Gifts), AtHome(Stage.Gifts)]
    public void HandOutGifts(Client client)
    {
        foreach (var gift in gifts.Take(client.Player, chests.Knows)) Give(client, gift);
    }

    /// <summary>The player's experience. An update may have made his level dearer: then he has as much as it begins with.</summary>
    public int ExpOf(Player player) => Math.Max(player.Exp, levels.GetTotal(player.Level));

    /// <summary>An update may have made the levels cheaper: then the player has reached more of them.</summary>
    [AtLogin(Stage.Settle)]
    void RaiseLevel(Client client) => RaiseLevel(players.Get(client.Player));

    void Add(PlayerId player, ItemData item)
    {
        switch (item.type)
        {
            case RewardTypeEnum.Currency: wallets.Add(player, item.currencyItem, item.count); break;
            case RewardTypeEnum.CardExp: cards.AddCopies(player, item.item!, item.count); break;
            case RewardTypeEnum.CardUnlock: cards.Open(player, item.item!); break;
            case RewardTypeEnum.PlayerExp: AddExp(players.Get(player), item.count); break;
            case RewardTypeEnum.PvpShopExp: pvpShop.AddExp(player, item.count); break;
            case RewardTypeEnum.ChestStart or RewardTypeEnum.ChestEnd: break;
            default: throw new NotSupportedException($"Nobody can be given {item}");
        }
    }

    void AddExp(Player player, int amount)
    {
        player.Exp = ExpOf(player) + amount;
        RaiseLevel(player);
    }

    void RaiseLevel(Player player)
    {
        int level = levels.GetLevel(player.Exp);
        for (; player.Level < level; player.Level++) GiveAtHome(player.Id, ItemText.ReadAll(content.Rules.levelGift));
        players.Save(player);
    }

    /// <summary>The name of the first currency or card that the player has too little of.</summary>
    string? FindShortage(PlayerId player, ItemData[] price) =>
        price.GroupBy(item => item.item ?? "")
            .FirstOrDefault(same => same.Sum(item => item.count) > CountOwned(player, same.First()))?.Key;

    long CountOwned(PlayerId player, ItemData item) => item.type switch
    {
        RewardTypeEnum.Currency => wallets.Count(player, item.currencyItem),
        RewardTypeEnum.CardExp => cards.Get(player, item.item!).Exp,
        _ => throw new NotSupportedException($"Nobody can pay with {item}"),
    };

    void Take(PlayerId player, ItemData item)
    {
        if (item.type == RewardTypeEnum.Currency) wallets.Take(player, item.currencyItem, item.count);
        else cards.TakeCopies(player, item.item!, item.count);
    }
}
