using Engine;
using Halden.App;

using var window = new Window("Brindle", 540, 960) { Icon = Sprites.Find("art/icon") };
int data = Array.IndexOf(args, "--data") + 1;
var folder = new PlayerFolder(data > 0 && data < args.Length ? args[data] : null);
using var app = new App(new Loop(TimeProvider.System), new SystemClipboard(), folder, ProjectInstaller.Install);
window.Remember(app.Scope.Get<Preferences>());
using var card = new SoundCard(app.Sounds, app.Loop);
app.Begin();
window.Run(app, framesPerSecond: 30);
