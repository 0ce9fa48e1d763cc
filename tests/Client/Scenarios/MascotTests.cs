/*
 * Shows mascot bubbles over the main window and checks who gets the taps and how often a bubble
 * reports that it was hidden. A large bubble darkens the screen and ends with a tap; a small one
 * lets taps through to the buttons below. The server's folder lives as long as the test object and
 * is deleted in Dispose.
 */
using Halden.App;
using Halden.Scenarios.Mascot;
using Halden.Scenarios.Overlay;
using Halden.Ui.Main;
using Quillfen.Stratum.Events;

namespace Tests;

public sealed class MascotTests : IDisposable
{
    readonly DirectoryInfo server = Directory.CreateTempSubdirectory("server");

    public void Dispose() => server.Delete(recursive: true);

    [Fact]
    public void A_large_bubble_takes_all_taps_and_a_small_one_none()
    {
        using var game = SignedIn.Enter(server.FullName, 1001);
        game.Await(TheGame.GetClass<MainPresenter>().LoadAndShowWindow(default));
        var mascot = TheGame.GetClass<MascotPresenter>();
        var overlay = TheGame.GetClass<TutorialPresenter>();
        // Counts the hide events across all three bubbles, so the totals below build on each
        // other.
        int hidden = 0;
        TheGame.GetClass<EventDispatcher>().Subscribe<MascotPresenter.OnHideMascot>(() => hidden++);

        game.Await(mascot.SafeLoadAndShowWindow("tip_1", true, -1, default));
        game.Run();
        Assert.True(overlay.HasFade());
        game.Click("raycastImage");
        Assert.Equal((false, false, 1), (mascot.IsShown, overlay.HasFade(), hidden));

        game.Await(mascot.SafeLoadAndShowWindow("tip_2", .8f, raycast: false, -1, default));
        game.Run();
        Assert.False(overlay.HasFade());
        game.Click("hamburgerButton");
        Assert.True(mascot.IsShown);
        // Nobody tapped the second bubble away; the third replaces it, and that alone raises the
        // second hide event.
        game.Await(mascot.SafeLoadAndShowWindow("tip_3", true, -1, default));
        Assert.Equal((true, 2), (overlay.HasFade(), hidden));
    }
}
