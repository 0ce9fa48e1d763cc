/*
 * Leads the player through his days outside the battles: nights, jumps in the calendar, prizes,
 * cards, the deck and the shops. Most steps pair clicks with a goal read from the client or the
 * server, and those that buy or upgrade then compare the exact amounts, since a step tried again
 * after a mishap could pay twice. Steps that move the clock or set the rating go through Once,
 * because repeating them would move the story too far.
 */
using System.Globalization;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Progression.TrophyRoad;
using Halden.Services.Ads.Practice;
using Server.Events;
using Server.Players;
using Server.Shops;

namespace Tests;

sealed partial class Regular
{
    UserCardsController Cards => Game.Get<UserCardsController>();
    TrophyRoadService Road => Game.Get<TrophyRoadService>();
    /// <summary>
    /// The server says which cards he has, the client which of them are locked; cards locked in the
    /// client are left out.
    /// </summary>
    IEnumerable<ICard> OwnCards => Game.Server!.Get<CardStore>().All(Game.Self())
        .Select(card => Game.Get<CardService>().GetCardSync(new(card.Card))!)
        .Where(card => !Cards.IsCardLocked(card.Id));

    /// <summary>Until the next morning. The game may be closed, sleep with the machine, or stay open.</summary>
    public void Sleeps()
    {
        var now = Game.GetUtcNow();
        // From noon on Jan 1 this gives 20 to 23 hours, so he wakes on Jan 2 between 8 and 11. It
        // must be one date further and no more, as LiveUntil stops only at an equal day.
        var night = new DateTimeOffset(now.Date, TimeSpan.Zero).AddDays(1).AddHours(8 + 3 * random.NextDouble()) - now;
        switch (random.Next(3))
        {
            case 0:
                StaysAway("closes the game for the night", () => Game.Pass(night));
                break;
            case 1:
                Once("lets the machine sleep", () => Game.Sleep(night));
                break;
            default:
                Once("leaves the game open over night", () => Game.MoveCalendar(night));
                break;
        }
    }

    /// <param name="moment">As "Jan 12 15:59:45"; he is home some seconds later.</param>
    public void ComesBackAt(string moment)
    {
        // The year is fixed and "+0" makes it UTC. The time to pass is worked out only after the
        // game has quit, so what quitting takes is not added to it.
        var then = DateTimeOffset.Parse($"2026 {moment} +0", CultureInfo.InvariantCulture);
        StaysAway($"comes back at {moment}", () => Game.Pass(then - Game.GetUtcNow()));
    }

    /// <summary>Stands for the many duels that the story leaves out.</summary>
    public void ClimbsTo(int rating) => StaysAway($"climbs to {rating}", () =>
        Game.OnServer<PlayerStore>(players => players.Rate(Game.Self(), rating, (int)Record.Wins, Record.MaxRating)));

    public void TakesThePrizesOfTheRoad()
    {
        // Goes by the highest rating he ever had: with a best of 130 and 95 now, a step at 120 is
        // still due. When none is left, the default pair has a null key, which ends the step.
        string? NextPrize() => Road.GetSteps()
            .SelectMany(league => league.Rewards.Where(step => !Road.IsRewardClaimed(league.LeagueId, step.Key)))
            .FirstOrDefault(step => step.Value.ReqExp <= Record.MaxRating).Key;
        if (NextPrize() == null) return;
        Do("takes the prizes of the road", () => NextPrize() == null, () =>
        {
            Game.OpenRoad();
            while (NextPrize() is { } step)
            {
                Click($"step_{step}/takeButton");
                // Without this wait the loop would find the same step again and click a button
                // already used.
                WaitFor("the prize", () => NextPrize() != step);
            }
        });
    }

    public void UpgradesACard()
    {
        bool IsDue(ICard card) => Cards.HasExpForNextLevel(card.Id, Cards.GetCardReqExp(card))
            && Cards.GetCardPrice(card).GetItemCount(RewardTypeEnum.Currency) <= Owns(CurrencyTypeEnum.Soft);
        // Takes the card of the lowest level among those he can pay for. MinBy gives null when
        // there is none, and the day goes on without an upgrade.
        if (OwnCards.Where(IsDue).MinBy(card => Cards.GetCardLevel(card.Id))?.Id is not { } id) return;
        int level = Cards.GetCardLevel(id);
        string item = Collector.Item(id.Value!);
        Do($"upgrades {id}", () => Cards.GetCardLevel(id) > level,
            () => Click("tab_inventory", $"{item}/cardButton", $"{item}/infoButton", "card_upgrade"));
        Assert.Equal(level + 1, Cards.GetCardLevel(id));
    }

    public void ChangesHisDeck()
    {
        // At least one unlocked card must lie outside the deck, or the pick below throws. The
        // picks are made before the step, so another try goes for the same cards.
        string[] deck = Collector.DeckOf(Game), spare = [.. OwnCards.Select(card => card.Id.Value!).Except(deck)];
        string taken = spare[random.Next(spare.Length)];
        string item = Collector.Item(taken), dropped = Collector.Item(deck[random.Next(deck.Length)]);
        Do($"takes {taken} into his deck", () => Collector.DeckOf(Game).Contains(taken),
            () => Click("tab_inventory", $"{item}/cardButton", $"{item}/addButton", dropped));
    }

    public void TakesTheDailyGift() => Shop("daily_gift", () => Click("price_0"));
    public void WatchesAFilmForCoins() => Shop("soft_film", () => Game.Run(PracticeFilms.Seconds + 2));

    public void BuysAChest()
    {
        // The offer lists its cost as a negative amount: an entry of -300 would need 300 in his
        // purse.
        if (Owns(CurrencyTypeEnum.Soft) >= -Balance.Offer("shop_oak", "soft")) Shop("shop_oak", () => Click("price_0"));
    }

    public void BuysGemsForMoney()
    {
        long gems = Owns(CurrencyTypeEnum.Hard);
        Do("buys gems", () => Owns(CurrencyTypeEnum.Hard) > gems, () =>
        {
            Click("tab_shop", "shop_item_hard_handful", "price_0");
            WaitFor("the store", () => Game.Has("payButton"));
            Game.Run(.5); // At first it is deaf.
            Click("payButton");
        });
        Assert.Equal(gems + Balance.Offer("hard_handful", "hard"), Owns(CurrencyTypeEnum.Hard));
    }

    public void SpendsHisBadges()
    {
        const int mostDuels = 3;
        int price = Balance.Of("duel_shop.levels[0][1].badges[0]");
        // A mishap may have cost him the last one.
        for (int duels = 0; duels < mostDuels && Owns(CurrencyTypeEnum.PvpShop) < price; duels++) WinsADuel();
        // Read after the duels, since their wins may add badges; only the price may be missing
        // afterwards.
        long badges = Owns(CurrencyTypeEnum.PvpShop);
        Do("spends his badges", () => Owns(CurrencyTypeEnum.PvpShop) < badges,
            () => Click("pvpShopButton", "level_1/shop_item_1", "price_0"));
        Assert.Equal(badges - price, Owns(CurrencyTypeEnum.PvpShop));
    }

    void Shop(string offer, Action confirm)
    {
        // Counts on the server, and for its current day only, so both readings must fall on the
        // same day.
        int Bought() => Game.Server!.Get<ShopStore>().TimesBought(Game.Self(), Game.Server.Get<GameDays>().Today, offer);
        int before = Bought();
        Do($"gets {offer}", () => Bought() > before, () =>
        {
            Click("tab_shop", $"shop_item_{offer}");
            confirm();
            Game.Run(random.Next(3));
            Game.TakeAllRewards();
        });
        Assert.Equal(before + 1, Bought());
    }

    void StaysAway(string what, Action meanwhile) => Once(what, () =>
    {
        Game.App.System.Quit();
        Game.KillServer();
        meanwhile();
        // The work in between may use the server, as ClimbsTo does, so it is killed once more. The
        // client comes last, as in a power cut.
        Game.KillServer();
        Game.KillClient();
    });

    /// <summary>A step that is not tried again.</summary>
    void Once(string what, Action deed) => Do(what, () => true, deed);
}
