/*
 * Tests pieces that several windows share: number and time formats, the price button, the counters
 * of the top bar and the tooltip. The formats are compared as plain text. The price and reward
 * tests sign in with a temporary folder, then change the wallet and watch the widgets follow. In
 * the reward test the wallet changes at once while the counter trails behind the flying icon, so
 * the order of wallet call, event and Run matters.
 */
using Engine;
using Halden.Cards.PlayerLevelUp;
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using Halden.Ui.TopBar;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Events;

namespace Tests;

public sealed class SharedWidgetTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("widgets").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(0, true, "0")]
    [InlineData(999, false, "999")]
    [InlineData(1234567, false, "1 234 567")]
    [InlineData(1000, true, "+1 000")]
    [InlineData(-1234, true, "-1 234")]
    public void Numbers_are_grouped(long value, bool alwaysSign, string expected) => Assert.Equal(expected, GuiHelpers.ToNumberString(value, alwaysSign));

    [Fact]
    public void Durations_have_two_units_or_one()
    {
        using var game = new HeadlessGame();
        var texts = game.App.Scope.Get<LocalizationService>();
        // 90001 seconds are a day, an hour and a second. The long form cuts off what is below its
        // second unit, giving 1d 1h, and 86399 stays at 23h 59m.
        float[] times = [90001, 86399, 3600, 65, 59.4f, 0];
        Assert.Equal(
            ["1d 1h", "23h 59m", "1h 0m", "1m 5s", "59s", "0s"],
            times.Select(time => Helper.GetTimeLocalizedFormat(time, texts)));
        // The short form rounds up to one unit: 90001 gives 2d and 61 gives 2m, while an exact
        // 3600 stays 1h. A time just below zero is shown as 0s.
        Assert.Equal(
            ["2d", "1h", "2m", "0s"],
            ((float[])[90001, 3600, 61, -.2f]).Select(time => Helper.GetShortTimeLocalizedFormat(time, texts)));
    }

    [Fact]
    public void A_price_that_only_money_can_mend_stays_usable()
    {
        using var game = SignedIn.Enter(folder, 1001);
        var button = new PriceButtonWidget().Width(300).Pin(.5f, .5f);
        game.App.Screen.With(button);
        (Tone, bool, string) Show(params ItemData[] items)
        {
            button.SetPrice(new PriceModel(items, isPurchased: false));
            game.Run(.1);
            var labels = button.Object.GetBelow<Text>().Select(text => text.Value).Where(text => text != "");
            return (button.Button.Tone, button.Button.IsInteractable, string.Join(" ", labels));
        }
        Assert.Equal((Tone.Blue, true, "5 000"), Show(new ItemData(CurrencyTypeEnum.Hard, 5000)));
        // The same amount in CasinoToken blocks the button, where Hard left it usable.
        Assert.False(Show(new ItemData(CurrencyTypeEnum.CasinoToken, 5000)).Item2);
        Assert.Equal((Tone.Lime, true, "FREE"), Show(new ItemData(RewardTypeEnum.Free, 1)));
        game.App.Scope.Get<WalletController>().AddMoney(CurrencyTypeEnum.CasinoToken, 5000);
        Assert.True(Show(new ItemData(CurrencyTypeEnum.CasinoToken, 5000)).Item2);
        // One token less makes 4999 of 5000. The button has to notice by itself, as no new price
        // is set.
        game.App.Scope.Get<WalletController>().TakeMoney(CurrencyTypeEnum.CasinoToken, 1);
        game.Run(.1);
        Assert.False(button.Button.IsInteractable);
    }

    [Fact]
    public void A_reward_flies_into_its_counter_and_a_level_is_told_once()
    {
        using var game = SignedIn.Enter(folder, 1001);
        var scope = game.App.Scope;
        game.Await(scope.Get<MainPresenter>().LoadAndShowWindow(default));
        var counter = game.App.Screen.Object.GetBelow<Counter>().First();
        var wallet = scope.Get<WalletController>();
        wallet.SetMoney(CurrencyTypeEnum.Soft, 6000);
        // The wallet already holds 6000, and the event says that 1000 of it are still flying. The
        // counter must therefore start at 5000.
        scope.Get<EventDispatcher>().Trigger(new OnTopBarFloatIcon(CurrencyTypeEnum.Soft, default, 1000));
        var shown = new List<int>();
        for (int frame = 0; frame < 150; frame++)
        {
            // Read before the frame runs, so the first entry is the value right after the event.
            shown.Add(int.Parse(counter.Label.Value.Replace(" ", "")));
            game.Run();
        }
        Assert.Equal((5000, 6000), (shown[0], shown[^1]));
        // Equal to its sorted self, the row never falls. More than ten different values prove that
        // the counter runs up instead of jumping.
        Assert.Equal(shown.Order(), shown);
        Assert.True(shown.Distinct().Count() > 10);

        scope.Get<EventDispatcher>().Trigger(new OnTopBarFloatIcon(CurrencyTypeEnum.Soft, default, 1000));
        game.Run(1.5);
        // Spends money while the second icon is on its way. The wallet holds 2000 and up to 1000
        // is still held back, so the counter lies between 1000 and 1999 until the icon is in.
        wallet.TakeMoney(CurrencyTypeEnum.Soft, 4000);
        game.Run();
        Assert.InRange(int.Parse(counter.Label.Value.Replace(" ", "")), 1000, 1999);
        game.Run(4);
        Assert.Equal("2 000", counter.Label.Value);

        int levels = 0;
        scope.Get<EventDispatcher>().Subscribe<OnPlayerNewLevel>(() => levels++);
        var user = scope.Get<UserController>();
        // Adds up the experience of two levels, and yet one event is expected for the whole gain.
        int amount = user.GetReqExpForLevel(2) + user.GetReqExpForLevel(3);
        user.AddPlayerExp(amount);
        scope.Get<EventDispatcher>().Trigger(new OnTopBarFloatIcon(TopBarModeEnum.Level, default, amount));
        game.Run(5);
        Assert.Equal(1, levels);
    }

    [Fact]
    public void A_tooltip_goes_with_the_next_press()
    {
        using var game = new HeadlessGame();
        var key = new KitButton(Tone.Blue, "?").Size(90, 90).Pin(.5f, .2f).Named("key");
        key.Object.Add(new TooltipButton("guild_chat_empty", key.Rect));
        game.App.Screen.With(key);
        game.Run();
        game.Click("key");
        game.Run(.2);
        game.See("DefaultTooltip");
        // A second click on the key first takes the old tooltip away by its press, and must still
        // end with one showing.
        game.Click("key");
        game.Run(.2);
        game.See("DefaultTooltip");
        game.App.Pointers.Down(Pointer.Mouse, new(5, 5));
        game.Run(.1);
        game.App.Pointers.Up(Pointer.Mouse, new(5, 5));
        game.Run(.1);
        // Looks for live tooltips, so one that is put away but still in the tree does not count.
        Assert.DoesNotContain(game.Root.GetBelow<Halden.Ui.Tooltips.DefaultTooltip>(), tooltip => tooltip.Object.IsLive);
    }
}
