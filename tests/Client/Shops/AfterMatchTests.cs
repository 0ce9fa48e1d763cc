/*
 * Plays a match against a second client up to the opponent's surrender and checks what meets the
 * winner at home: the toy machine, the offer popup or the duel shop's badges. EnterMenu creates
 * the shopper and sets the rating, and Win takes both clients through matchmaking, the match and
 * the way back. The tests steer the outcome through the server's rules, its stores and the
 * calendar, and compare the client's wallet with the server at the end.
 */
using Engine;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.Match.Commands;
using Halden.Shops.OfferPopup;
using Halden.Shops.SlotMachine;
using Server.Content;
using Server.Players;

namespace Tests;

/// <summary>What the shops have for a player who comes home from a win.</summary>
public sealed class AfterMatchTests
{
    const long opponent = 1002;
    static readonly TimeSpan untilPvpShopOpens = TimeSpan.FromHours(41), pvpShopRun = TimeSpan.FromHours(72);
    Shopper player = null!;

    HeadlessGame Game => player.Game;
    SlotsPresenter Slots => Game.Get<SlotsPresenter>();
    OfferPopupPresenter Popup => Game.Get<OfferPopupPresenter>();
    long Badges => Game.Get<WalletController>().GetMoney(CurrencyTypeEnum.PvpShop);

    [Fact]
    public void A_token_opens_the_toy_machine_once_and_a_new_offer_waits_until_it_has_closed()
    {
        using var running = EnterMenu(rating: 699);
        var other = new MatchPlayer(Game.Join(opponent), opponent, Game.Run);
        var bonus = Game.Server!.Get<GameContent>().Rules.match.winBonus;
        // Changes the rules object that the running server uses, so the very next win is certain
        // to bring a token; 0 further down makes it impossible.
        bonus.tokenChance = 1;
        Win(other);
        Assert.True(Slots.IsShown);
        Game.TakeAllRewards();
        // The machine is still open, and the offer may not cover it. Escape closes the machine,
        // and then the popup has its turn.
        Assert.False(Popup.IsShown);

        Game.Press(EditCommand.Escape);
        Game.TakeAllRewards();
        Assert.True(Popup.IsShown);
        Game.Press(EditCommand.Escape);
        Game.TakeAllRewards();
        Game.AssertMirrorsServer();

        bonus.tokenChance = 0;
        Win(other);
        Assert.False(Slots.IsShown || Popup.IsShown);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_win_brings_badges_unless_the_pvp_shop_has_ended_meanwhile(bool ends)
    {
        const int badges = 40;
        using var running = EnterMenu(rating: 300);
        Game.MoveCalendar(untilPvpShopOpens);
        Game.OnServer<WalletStore>(wallets => wallets.Add(player.Id, CurrencyTypeEnum.PvpShop, badges));
        Game.Restart();
        // Moving the calendar by the shop's whole run while the match is on means that it has
        // ended by the time the win is counted.
        Win(new(Game.Join(opponent), opponent, Game.Run), duringMatch: ends ? () => Game.MoveCalendar(pvpShopRun) : null);

        // Badges left over when the shop ends are paid out in coins, 40 times the rate, and the
        // win adds none to them.
        string gift = $"{badges * Balance.Of("duel_shop.coins_for_a_badge_left")}";
        if (ends) Assert.True(Game.Get<RewardsPresenter>().IsShown && player.Reads(gift));
        Game.TakeAllRewards();
        Assert.Equal(ends ? 0 : badges + Balance.Of("duel_shop.match.win.badges"), Badges);
        Game.AssertMirrorsServer();
        if (ends) return;

        Game.Click("pvpShopButton");
        Game.Run(1);
        Assert.Equal("10", Game.Read("progressBarTooltip"));
    }

    Shopper EnterMenu(int rating)
    {
        // Game reads this field, so it has to be set before anything else here. The new rating is
        // written on the server, and the restart brings it to the client.
        player = new();
        player.WinEpicCard();
        Game.OnServer<PlayerStore>(players => players.Rate(player.Id, rating));
        Game.Restart();
        Game.TakeAllRewards();
        return player;
    }

    void Win(MatchPlayer other, Action? duringMatch = null)
    {
        // The player's rating changes with the wins, so the opponent is put level with it again
        // before every search.
        Game.OnServer<PlayerStore>(players => players.Rate(new(opponent), players.Get(player.Id).Rating));
        Game.Click("startButton");
        Game.Run(.5);
        other.Find();
        other.Follow();
        Game.Run(.5);
        other.GetReady(other.Last<OnMatchCreatedCommand>().data.matchKey);
        Game.Run(.5);
        // Runs when both sides are in the match and before the opponent gives up, so whatever it
        // changes happens during the match.
        duringMatch?.Invoke();
        other.GiveUp();
        Game.Run(25);
        Game.Click("leaveGameButton");
        Game.Run(3);
    }
}
