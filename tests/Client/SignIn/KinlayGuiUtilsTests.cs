using Engine;
using Halden.SignIn;
using Halden.Ui.Kit;
using Halden.Ui.Settings;
using SkiaSharp;
using static Halden.SignIn.KinlayGuiUtils;

namespace Tests;

public sealed class KinlayGuiUtilsTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("dialog");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void Elements_share_what_the_spacings_leave_of_a_window()
    {
        var window = SKRect.Create(50, 50, 800, 732);
        Assert.Equal(SKRect.Create(108, 522, 584, 102), GetWindowElementRect(1, [75, 25], window, 10), Near);
        Assert.Equal(SKRect.Create(108, 316, 584, 100), GetWindowElementRect(1, 3, window, 10), Near);
    }

    [Fact]
    public void A_dialog_takes_the_clicks_from_the_game_until_its_blocker_is_destroyed()
    {
        using var game = SignedIn.EnterMenu(folder);
        PracticePlayers.OpenSettings(game);
        var blocker = CreateInputBlocker();
        Toggle toggle = null!;
        DrawWindow(10, 40, "Question", SolidRectGUIStyle(), (window, rect) =>
        {
            blocker.Add(window.Object);
            toggle = DrawToggle(window, false, GetWindowElementRect(1, 2, rect, 2), "Remember", 30, 40).Named("remember");
        });
        game.Run();

        game.Click("remember");
        Assert.True(toggle.IsOn);
        Assert.ThrowsAny<Exception>(() => game.Click("SettingsView/closeButton"));
        blocker.Destroy();
        game.Click("SettingsView/closeButton");
        game.Run(1);
        Assert.False(game.App.Scope.Get<SettingsPresenter>().IsShown);
    }

    static bool Near(SKRect one, SKRect other) =>
        SKPoint.Distance(one.Location, other.Location) < .1f && Math.Abs(one.Width - other.Width) + Math.Abs(one.Height - other.Height) < .1f;
}
