using Engine;
using Halden.App;
using Quillfen.Network.Http;
using Server.Ports;

if (args.Contains(ServerProcess.Serve))
{
    await ServerProcess.Run(args.Contains(ServerProcess.UntilLeft));
    return;
}
ServiceAddress.Local = Option("--server") is { } server ? new(server) : ServerProcess.Find();
using var window = new Window("Brindle", 540, 960) { Icon = Sprites.Find("art/icon") };
using var app = new App(new Loop(TimeProvider.System), new SystemClipboard(), new(Option("--data")), ProjectInstaller.Install);
window.Remember(app.Scope.Get<Preferences>());
using var card = new SoundCard(app.Sounds, app.Loop);
app.Begin();
window.Run(app, framesPerSecond: 30);

string? Option(string name) => args.SkipWhile(argument => argument != name).Skip(1).FirstOrDefault();
