using System.Globalization;
using Engine;
using Game;
using Halden;
using Halden.App;
using Halden.Net;
using Halden.Scenarios;
using Halden.Tools.MapGenerator;
using Halden.Ui.Kit;
using Halden.Ui.Oops;
using Halden.Ui.Splash;
using Quillfen.Kinlay.Payments.Practice;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;
using Server.Ports;

const int failed = 1, wrongUsage = 2;
// The game has languages of its own, so the system's digits and calendar would fit neither its windows nor its log.
CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
try
{
    var options = new CommandLine(args);
    if (options.WantsHelp) Console.WriteLine(CommandLine.Help);
    else if (options.Serves) return await Serve(options);
    else if (options.Reminds) await ReminderProcess.Run(new(options.Data));
    else Play(options);
    return 0;
}
catch (UsageException wrong)
{
    Console.Error.WriteLine($"{wrong.Message} See --help.");
    return wrongUsage;
}
catch (PortTakenException taken)
{
    Console.Error.WriteLine(taken.Message);
    return failed;
}
catch (Exception error) when (FindFileError(error) is { } fileError)
{
    Console.Error.WriteLine(fileError.Message);
    return failed;
}

// A container wraps what it meets. The message of such an error names the file, which is all that the player needs.
static Exception? FindFileError(Exception? error) =>
    error is null or IOException or UnauthorizedAccessException or InvalidDataException
        ? error
        : FindFileError(error.InnerException);

static async Task<int> Serve(CommandLine options)
{
    // A server that a game has started shares that game's terminal; one started by hand shows its matches.
    new LogFile(Path.Combine(options.Server.Folder, "server.log")).Attach(options.IsVerbose || !options.EndsWhenLeft);
    WarmUp.ForServer();
    try
    {
        await options.Server.Run(options.EndsWhenLeft);
        return 0;
    }
    catch (PortTakenException) when (options.EndsWhenLeft)
    {
        return failed; // Two games have started at once. Each looks for itself who answers on the port.
    }
    catch (Exception error) when (FindFileError(error) is { } fileError and not PortTakenException)
    {
        EngineConsole.LogError($"The server cannot run: {fileError.Message}");
        return fileError is BlockedFileException { IsUnfit: true } ? ServerProcess.UnfitCode : failed;
    }
}

// Not async: the window has to stay on the main thread.
static void Play(CommandLine options)
{
    var player = new PlayerFolder(options.Data);
    new LogFile(player.PathOf("game.log")).Attach(options.IsVerbose);
    LogManager.Instance.RegisterLogHandler(new EngineConsoleLogger());
    WarmUp.ForGame();
    var server = options.Server;
    try
    {
        server.Start().GetAwaiter().GetResult();
    }
    catch (BlockedFileException)
    {
        // The sign-in meets it again, and has a window to say so.
    }
    _ = server.KeepAlive(CancellationToken.None); // Started before the loop exists, so that it never waits for a frame.
    using var window = new Window("Brindle", 540, 960) { Icon = Sprites.Find("art/icon") };
    window.Remember(player);
    window.Greet(SplashView.Figure + ".png", SplashView.FigurePlace, SplashView.FigureSize, Hue.Home.Top, Hue.Home.Bottom);
    ServiceAddress.Local = server.Uri;
    var loop = new Loop(TimeProvider.System);
    PreInit.Run(Assetry.Initialize);
    using var app = new App(loop, new SystemClipboard(), player, ProjectInstaller.Install, window);
    // A flow that somebody started and forgot fails here at the latest.
    TaskScheduler.UnobservedTaskException += (_, failure) => app.Loop.Post(_ => app.Loop.Report(failure.Exception), null);
    app.System.Notifier = ReminderProcess.FindNotifier();
    using var card = new SoundCard(app.Sounds, app.Loop);
    app.Scope.Get<OopsPresenter>().FindObstacle = server.FindObstacle;
    app.Scope.Get<ConnectionController>().PrepareServer = async token =>
    {
        await server.Prepare(token);
        if (server.Uri.IsLoopback) await DamageNotice.Show(server.Folder, token);
        app.Scope.Get<PracticeStore>().Connect(); // It reads the player's last file: the notice names them all.
        await DamageNotice.Show(player, token);
        await SharedServerNotice.Show(server, app.Scope.Get<Preferences>(), token);
    };
    if (options.IsDeveloperMode) app.Scope.Get<GameSettings>().connectionSettings.debug = 1;
    app.Scope.Get<TutorialController>().SkipsLessons = options.SkipsLessons || options.Scene != null;
    if (options.Map is { } map) app.Scenes.Replace(map).Add(RandomMapView.For(map));
    else if (options.Scene is { } scene) app.Scenes.Replace(scene);
    else app.Begin();
    window.Run(app, PreInit.TargetFrameRate);
    ReminderProcess.StartIfNeeded(player);
}
