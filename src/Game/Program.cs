using Engine;
using Halden.App;
using Halden.Net;
using Halden.Ui.Kit;
using Halden.Ui.Splash;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;
using Server.Ports;

var server = Option("--server") is { } other ? new(other) : ServerProcess.Address;
if (await ServerProcess.Run(args, server)) return;
LogManager.Instance.RegisterLogHandler(new EngineConsoleLogger());
ServerProcess.Start(server);
ServiceAddress.Local = server;
using var window = new Window("Brindle", 540, 960) { Icon = Sprites.Find("art/icon") };
var player = new PlayerFolder(Option("--data"));
window.Remember(player);
window.Greet(SplashView.Figure + ".png", SplashView.FigurePlace, SplashView.FigureSize, Hue.Home.Top, Hue.Home.Bottom);
using var app = new App(new Loop(TimeProvider.System), new SystemClipboard(), player, ProjectInstaller.Install, Window.Pixels);
// A flow that somebody started and forgot fails here at the latest.
TaskScheduler.UnobservedTaskException += (_, failure) => app.Loop.Post(_ => app.Loop.Report(failure.Exception), null);
using var card = new SoundCard(app.Sounds, app.Loop);
app.Scope.Get<ConnectionController>().PrepareServer = token => ServerProcess.Prepare(server, token);
if (Option("--scene") is { } scene) app.Scenes.Replace(scene);
else app.Begin();
window.Run(app, framesPerSecond: 30);

string? Option(string name) => args.SkipWhile(argument => argument != name).Skip(1).FirstOrDefault();
