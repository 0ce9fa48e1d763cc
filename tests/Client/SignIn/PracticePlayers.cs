/*
 * Gives the sign-in tests their players: Start builds a headless game over a player's folder, and
 * the static helpers click through its windows. The games share a server folder and a log, which
 * gathers console lines from construction until Dispose. The helpers assume that the window they
 * begin with is open, and run the game between clicks so that the next one can appear.
 */
using Engine;
using Halden.App;
using Halden.SignIn;
using Halden.Ui.Main;
using Halden.Ui.Settings;
using Quillfen.Kinlay.Providers;
using Quillfen.Stratum.Logging;

namespace Tests;

/// <summary>Players in folders of their own on one server, who go through the windows of the sign-in.</summary>
sealed class PracticePlayers : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("accounts");

    public PracticePlayers() => EngineConsole.Received += Hear;

    public static KinlayConnect Connect => TheGame.GetClass<KinlayConnect>();

    public List<string> Log { get; } = [];
    public SignInRoute Route { get; set; }

    public void Dispose()
    {
        EngineConsole.Received -= Hear;
        folder.Delete(recursive: true);
    }

    public PlayerFolder FolderOf(string player) => new(Path.Combine(folder.FullName, player));

    /// <summary>
    /// The folder name "server" is taken by the shared server, so no player may have it. The caller
    /// disposes the game.
    /// </summary>
    public HeadlessGame Start(string player, Action<HeadlessGame>? prepare = null)
    {
        var game = new HeadlessGame(player: FolderOf(player), server: Path.Combine(folder.FullName, "server"));
        TheGame.GetClass<GameSettings>().signInRoute = Route;
        // Runs before Begin, so expected errors and network troubles are in place when the sign-in
        // starts.
        prepare?.Invoke(game);
        game.App.Begin();
        game.Run(4);
        return game;
    }

    /// <summary>At a first start: agrees to the rules and presses a key of the splash.</summary>
    public static void Choose(HeadlessGame game, string button)
    {
        game.Click("neutralButton");
        game.Run(1);
        game.Click(button);
        // A guest goes on into the menu, which takes longer than opening a provider's window.
        game.Run(button == "guestLogin" ? 4 : 1);
    }

    public static void OpenSettings(HeadlessGame game)
    {
        Assert.True(TheGame.GetClass<MainPresenter>().IsShown);
        // The window loads without being awaited, and the run below lets it finish.
        TheGame.GetClass<SettingsPresenter>().LoadAndShowWindow(default).Forget();
        game.Run(1);
    }

    /// <summary>Gives the key, as the player has copied it.</summary>
    public static string MakeAccount(HeadlessGame game)
    {
        game.Run(.5);
        game.Click("newAccountButton");
        game.Run(.5);
        game.Click("PracticeAccountView/copyButton");
        game.Click("continueButton");
        game.Run(1);
        return game.App.Scope.Get<Clipboard>().Text;
    }

    /// <summary>
    /// Pastes through the game's clipboard, so the key arrives unaltered, with any spaces or line
    /// breaks. The result is left to the caller, as the key may be refused.
    /// </summary>
    public static void EnterKey(HeadlessGame game, string key)
    {
        game.Run(.5);
        game.App.Scope.Get<Clipboard>().Text = key;
        game.Click("haveKeyButton");
        game.Click("pasteButton");
        game.Click("continueButton");
        game.Run(1);
    }

    void Hear(string text, string stackTrace, ConsoleLineKind kind) => Log.Add(text);
}
