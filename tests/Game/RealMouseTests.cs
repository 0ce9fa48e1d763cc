using System.Diagnostics;
using System.Numerics;
using Engine;
using Gallery.Scenarios;

namespace Tests;

/// <summary>
/// The built program on a virtual screen, played with the system's mouse. No time says how far it has come on a busy
/// machine, so the tests go by its log and its picture.
/// </summary>
public sealed class RealMouseTests
{
    static readonly TimeSpan patience = TimeSpan.FromMinutes(4);
    static readonly Vector2 battleButton = new(270, 170);

    [Fact]
    public async Task A_new_player_gets_from_an_empty_folder_to_his_first_card()
    {
        if (!OperatingSystem.IsLinux()) return; // Only there is a screen that nobody sees.
        var places = Rehearse();
        using var screen = new XServer();
        using var game = GameProcess.StartFirstTime(ProgramTests.FreePort(), screen.Display);

        await Hear(game, @"^\[GDPR\] Is need to show True");
        await Hear(game, "^GDPR adopted by user", meanwhile: () =>
        {
            ProgramTests.Signal(game.Process, "STOP"); // The whole click then falls between two frames.
            screen.Click(places.Consent);
            ProgramTests.Signal(game.Process, "CONT");
        });
        await Hear(game, "^User id: ", meanwhile: () => screen.Click(places.Guest));
        await Hear(game, "^Localization loaded: ru-RU");
        await Hear(game, "^=== START TUTORIAL STATE ===", meanwhile: () => screen.Click(places.Battle));
        // The client makes this tower only when the server has taken the card.
        await Hear(game, @"^Spawn tower .* archer\) at \(3, 5\)", meanwhile: () =>
        {
            screen.Click(new(XServer.Width / 2, XServer.Height / 2)); // It ends a speech of the mascot.
            screen.Drag(places.Card, places.Cell);
        });

        Assert.True(!game.Errors.Any(), string.Join('\n', game.Errors));
    }

    [Fact]
    public async Task The_program_shows_its_menu_and_plays_on_while_it_is_minimised()
    {
        if (!OperatingSystem.IsLinux()) return;
        using var screen = new XServer();
        using var game = new GameProcess(ProgramTests.FreePort(), screen.Display, place: null, "--skip-lessons");
        await Hear(game, "^=== MAIN MENU STATE ===");
        Assert.True(SpinWait.SpinUntil(() => screen.CountColours() > 5000, patience), "The picture stays plain.");

        await Hear(game, "^=== FIND MATCH STATE ===", meanwhile: () => screen.Click(battleButton));
        screen.Minimise();
        await Hear(game, "^=== Game Loop ===");
    }

    /// <param name="before">What the window manager says of the window before F11 is pressed.</param>
    [Theory]
    [InlineData("300 200 400 700 1", "Fullscreen", "400x700+300+200", "300 200 400 700 0")]
    [InlineData("300 200 400 700 2", "Maximized", "Fullscreen", "300 200 400 700 3")]
    public async Task A_window_that_fills_the_screen_at_the_start_knows_its_own_place(string place, string before, string after, string nextPlace)
    {
        if (!OperatingSystem.IsLinux()) return;
        using var screen = new XServer();
        using var game = new GameProcess(ProgramTests.FreePort(), screen.Display, place);
        await Hear(game, "^=== INIT STATE ===");
        Assert.True(await Comes(() => screen.DescribeWindow().Contains(before), patience));
        await Press("F11", () => screen.DescribeWindow().Contains(after));
        await Press("alt+F4", () => game.Process.HasExited);
        Assert.Equal(nextPlace, game.Place);

        // A key is lost while the window does not have the focus yet. Pressed again too soon, F11 would take itself back.
        async Task Press(string key, Func<bool> isAnswered)
        {
            const int tries = 12;
            for (int i = 0; i < tries; i++)
            {
                screen.Press(key);
                if (await Comes(isAnswered, patience / tries)) return;
            }
            Assert.Fail($"{key} does nothing.");
        }
    }

    static async Task<bool> Comes(Func<bool> isThere, TimeSpan patience)
    {
        for (var waited = Stopwatch.StartNew(); !isThere(); await Task.Delay(200))
            if (waited.Elapsed > patience) return false;
        return true;
    }

    /// <summary>Goes the same way without a window, to learn where things are.</summary>
    static Places Rehearse()
    {
        using var game = SignedIn.Start(hasLessons: true);
        var pupil = new SamplePupil(game.App);
        game.App.Screen.Resize(XServer.Width, XServer.Height);
        var consent = FollowUntil(() => game.TrySee("neutralButton"));
        var guest = FollowUntil(() => game.TrySee("guestLogin"));
        var battle = FollowUntil(() => game.TrySee("tutorialTarget"));
        var card = FollowUntil(() => pupil.AskedCard?.Object);
        return new(consent, guest, battle, card, pupil.MarkedCell!.Value);

        Vector2 FollowUntil(Func<SceneObject?> find)
        {
            for (int second = 0; second < 60; second++)
            {
                game.Run(1);
                if (find() is { } found) return pupil.Middle(found);
                pupil.Obey();
            }
            throw new TimeoutException($"The rehearsal is stuck at \"{pupil.Speech}\".");
        }
    }

    /// <param name="meanwhile">Is done again and again until the game says it.</param>
    static async Task Hear(GameProcess game, string pattern, Action? meanwhile = null)
    {
        var hearing = Task.Run(() => game.AwaitMatch(pattern));
        for (var waited = Stopwatch.StartNew(); !hearing.IsCompleted;)
        {
            if (waited.Elapsed > patience) Assert.Fail($"The game does not say {pattern}.\n{string.Join('\n', game.Errors)}");
            meanwhile?.Invoke();
            await Task.WhenAny(hearing, Task.Delay(1000));
        }
        await hearing;
    }

    sealed record Places(Vector2 Consent, Vector2 Guest, Vector2 Battle, Vector2 Card, Vector2 Cell);
}
