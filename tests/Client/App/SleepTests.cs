using Halden.App;
using Halden.App.States;
using Halden.Match;
using Halden.Ui.Oops;
using Quillfen.Stratum.Events;

namespace Tests;

public sealed class SleepTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("sleep");

    public void Dispose() => folder.Delete(recursive: true);

    [Theory]
    [InlineData(1, false, ""), InlineData(10, false, "True False"), InlineData(10.5, false, "True False restart")]
    [InlineData(12, true, "True False")]
    public void A_long_sleep_begins_the_game_anew_and_ends_a_match(double seconds, bool isInMatch, string heard)
    {
        using var game = SignedIn.EnterMenu(folder);
        if (isInMatch)
        {
            game.ExpectErrors("Trying to ping when disconnected"); // The fatal window ends the connections.
            game.Get<GlobalStateController>().StartPractice();
            game.Run(10);
            Assert.True(TheGame.GetClass<GameController>().IsGameRunning);
        }
        var events = new List<string>();
        game.Get<EventDispatcher>().Subscribe<OnAppPause>(pause => events.Add($"{pause.PauseStatus}"));
        game.Get<EventDispatcher>().Subscribe<OnRestart>(() => events.Add("restart"));

        game.App.System.NoteFrame(game.GetUtcNow());
        game.App.System.NoteFrame(game.GetUtcNow().AddSeconds(seconds));
        game.Run(5);

        Assert.Equal(heard, string.Join(' ', events));
        Assert.Equal(isInMatch, game.Get<OopsPresenter>().IsShown);
        Assert.Equal(!isInMatch, game.Get<GlobalStateController>().IsInMainMenu);
    }
}
