using Halden.Cards.CardUpgrade;
using Halden.Cards.RewardWindow;
using Halden.Pve.Pause;
using Halden.Shops.PurchaseConfirm;
using Halden.Ui.ConfirmPopup;

namespace Tests;

/// <summary>Whatever spends something or gives it away lets the player read first.</summary>
public sealed class QuickClickTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("clicks").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <param name="exhibit">Where the button is.</param>
    /// <param name="window">Opens with the first click, and then waits for an answer.</param>
    [Theory]
    [InlineData("card_popup", "card_upgrade/button", typeof(CardUpgradePopupView))]
    [InlineData("exchanger", "shop_item_tokens_one", typeof(PurchaseConfirmPopupView))]
    [InlineData("guild_edit", "deleteButton", typeof(ConfirmPopupView))]
    [InlineData("guild_popup_member", "leaveButton", typeof(ConfirmPopupView))]
    [InlineData("guild_popup_owner", "popupKickButton", typeof(ConfirmPopupView))]
    [InlineData("guild_popup_owner", "popupUpButton", typeof(ConfirmPopupView))]
    [InlineData("pvp_shop", "shop_item_0", typeof(PurchaseConfirmPopupView))]
    [InlineData("road_middle", "takeButton", typeof(RewardsView))]
    [InlineData("shop", "shop_item_daily_rare", typeof(PurchaseConfirmPopupView))]
    [InlineData("shop_popup", "shop_item_soft_pocket", typeof(PurchaseConfirmPopupView))]
    [InlineData("survival_intro", "pauseButton", typeof(GamePauseView))]
    public void Six_clicks_get_a_question_and_no_answer(string exhibit, string button, Type window)
    {
        using var game = SignedIn.Enter(folder, 1001);
        game.ExpectErrors("can't be upgraded"); // The server knows nothing of what the exhibits show.
        Exhibit.All.Single(shown => shown.Name == exhibit).Show(game.App);
        game.Run(2);
        game.ClickQuickly(button, 6);
        game.Run(1);
        Assert.Contains(window, game.OpenWindows());
    }
}
