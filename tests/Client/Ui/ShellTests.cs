/*
 * Checks the windows that stand before play: the verdict on an old version, the fatal error window
 * and the splash with its choice of login. The verdict is a plain static call. The other two need
 * a HeadlessGame first, because their presenters come out of TheGame, and a Run before the views
 * are looked at.
 */
using Engine;
using Halden.App;
using Halden.Ui.HardUpdate;
using Halden.Ui.Oops;
using Halden.Ui.Splash;
using Quillfen.Kinlay.Common;
using static Halden.Ui.HardUpdate.HardUpdatePresenter.HardUpdateResult;

namespace Tests;

public class ShellTests
{
    /// <summary>
    /// Parts compare as numbers, so 1.10 is above 1.9, and a missing part ranks below zero, so 1.2
    /// is older than 1.2.0. Empty and null both mean no limit.
    /// </summary>
    [Theory]
    [InlineData("1.2.0", "1.3", "", ShowHard)]
    [InlineData("1.2.0", "", "1.2.1", ShowSoft)]
    [InlineData("1.2.0", null, null, DontShow)]
    [InlineData("1.2", "1.2.0", "", ShowHard)]
    [InlineData("1.10", "1.9", "1.10", DontShow)]
    public void Old_versions_are_told(string current, string? minimum, string? last, HardUpdatePresenter.HardUpdateResult verdict) =>
        Assert.Equal(verdict, HardUpdatePresenter.IsShowWindow(current, minimum, last));

    [Fact]
    public async Task The_fatal_window_opens_once_and_not_while_a_connection_is_tried()
    {
        using var game = new HeadlessGame();
        var oops = TheGame.GetClass<OopsPresenter>();
        // A restricted call returns false and leaves nothing open, so the same call succeeds after
        // the release.
        oops.SetRestrict(true);
        Assert.False(await oops.TryShowWindow(OopsReasonEnum.Network, "a", "b", "c", default));
        oops.SetRestrict(false);
        Assert.True(await oops.TryShowWindow(OopsReasonEnum.Network, "a", "b", "c", default));
        Assert.False(await oops.TryShowWindow(OopsReasonEnum.Default, "a", "b", "c", default));
        game.Run(.5);
        Assert.Equal("Connection lost", game.See("titleLabel").Get<Text>()!.Value);
        game.Click("restartButton");
        Assert.False(oops.IsShown);
    }

    [Fact]
    public async Task The_splash_waits_for_the_choice_of_an_account()
    {
        using var game = new HeadlessGame();
        var splash = TheGame.GetClass<SplashPresenter>();
        await splash.LoadWindow(default);
        splash.ShowProgress(true, .5f);
        // Not awaited here, since the choice ends only with the click below.
        var choice = splash.ShowLoginOptions(ProviderType.Google, default);
        game.Run(.2);
        // A button that is absent and one that is not live both become null and pass.
        Assert.Null(game.Root.Find("appleLogin") is { IsLive: true } found ? found : null);
        game.Click("googleLogin");
        Assert.Equal(ProviderType.Google, await choice);
        Assert.False(game.See("SplashView").Find("loginPanel")!.IsLive);
    }
}
