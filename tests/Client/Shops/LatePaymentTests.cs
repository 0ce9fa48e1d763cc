/*
 * Puts off the payment for a gem purchase and checks that the gems are credited exactly once when
 * it lands under another window, a film or a spin. The theory runs the clock to just before the
 * payment, lets Begin open the occupation, and then passes the moment of payment inside it.
 * CloseAll clears the screen before the first count and again before the last. The helpers reach
 * the game through the player field, so the test sets it before anything else.
 */
using Engine;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Shops.SlotMachine;
using Halden.Ui.Main;
using Quillfen.Kinlay.Payments.Practice;
using Server.Players;

namespace Tests;

/// <summary>Gems that are paid later arrive while the player does something else; they and his other goods count once.</summary>
public sealed class LatePaymentTests
{
    static readonly int handful = Balance.Offer("hard_handful", "hard");
    Shopper player = null!;

    HeadlessGame Game => player.Game;

    [Theory]
    [InlineData("shop film")]
    [InlineData("confirmation")]
    [InlineData("store")]
    [InlineData("chest")]
    [InlineData("spin")]
    [InlineData("machine film")]
    public void They_arrive_during(string occupation)
    {
        using var running = new Shopper();
        player = running;
        Game.OnServer<PlayerStore>(players => players.Rate(player.Id, 450));
        Game.OnServer<WalletStore>(wallets => wallets.Add(player.Id, CurrencyTypeEnum.CasinoToken, 1));
        Game.OnServer<WalletStore>(wallets => wallets.Add(player.Id, CurrencyTypeEnum.Soft, 500));
        // The rating, token and coins went into the server's stores; the restart lets the game
        // load them before the gems are counted.
        Game.Restart();
        CloseAll();
        long gems = player.Gems;
        Game.ExpectErrors("Failed to purchase", "BuyProduct:: Buy failed with error");
        player.Buy("hard_handful");
        Game.Run(.5);
        Game.Click("laterButton");
        // Stops four seconds short of the deferral. Begin has to stay below that, and its slowest
        // branch runs 2.5 seconds plus the loading of a window; a longer one would let the payment
        // land too early and fail the check for one open purchase.
        Game.Run(PracticeStore.Deferral.TotalSeconds - 4);

        Begin(occupation);
        Assert.Single(Game.Get<PracticeStore>().OpenPurchases);
        Game.Run(4);
        Assert.Empty(Game.Get<PracticeStore>().OpenPurchases);
        Game.Run(4);
        CloseAll();
        // What has arrived under another window waits for the home page.
        Game.Get<MainPresenter>().JumpTo(MainScrollTabEnum.Home, immediate: false);
        Game.Run(1);
        Game.TakeAllRewards();

        Assert.Equal(gems + handful, player.Gems);
        Assert.Empty(Game.Get<RewardsController>().GetPoolRewards());
        Game.AssertMirrorsServer();
    }

    void Begin(string occupation)
    {
        switch (occupation)
        {
            case "shop film": player.Choose("soft_film"); break;
            case "confirmation": player.Choose("hard_pouch"); break;
            case "store": player.Buy("hard_pouch"); break;
            case "chest":
                player.Buy("shop_oak");
                Game.Press(EditCommand.Enter);
                break;
            default:
                // Both "spin" and "machine film" end up here. The pattern is set on the server
                // before the click that may start a spin.
                Game.OnServer<Server.Slots.SlotMachine>(machine => machine.SetNextPattern(player.Id, ""));
                Game.Await(Game.Get<SlotsPresenter>().LoadAndShowWindow(default));
                Game.Run(2.5);
                Game.Click(occupation == "spin" ? "spinKey" : "filmButton");
                break;
        }
    }

    void CloseAll()
    {
        // The first round runs even without an overlay, so that waiting rewards are taken. An open
        // store window is left first, since it would cover them, and eight rounds are the limit,
        // so a window that won't close can't hang the test.
        for (int step = 0; step < 8 && (step == 0 || Game.Get<MainPresenter>().HasOverlay()); step++)
        {
            if (Game.Has("laterButton")) Game.Press(EditCommand.Escape);
            Game.TakeAllRewards();
            if (Game.Get<MainPresenter>().HasOverlay()) Game.Press(EditCommand.Escape);
            Game.Run(2);
        }
    }
}
