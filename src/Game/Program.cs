using Engine;
using Halden;
using Halden.Ui.Main;

using var window = new Window("Brindle", 540, 960);
using var app = new App(TimeProvider.System, new SystemClipboard(), ClientBindings.Install);
app.Screen.With(Template.Make<MainView>("main")!.Fill());
window.Run(app, framesPerSecond: 30);
