/*
 * Opens a window on a game with its own server in memory, signs in player 1001 and shows one
 * exhibit until the window is closed.
 */
using Engine;
using Server.Host;

namespace Gallery;

/// <summary>Shows one exhibit in real time, to be tried by hand until its window is closed.</summary>
sealed class Showroom(LocalServer server) : Component, ITickable
{
    public static void Run(Exhibit exhibit)
    {
        var folder = Directory.CreateTempSubdirectory("gallery");
        using (var window = new Window(exhibit.Name, 540, 960))
        using (var server = new LocalServer(TimeProvider.System, Path.Combine(folder.FullName, "server"), new Random(1)))
        using (var app = SampleApp.Create(TimeProvider.System, server, folder))
        {
            app.Scenes.Lasting.Add(new Showroom(server));
            window.Frame(app);
            // Not awaited: entering needs the server's answers, and the server steps only in Tick,
            // once Run below turns the frames.
            Show().Forget();
            window.Run(app, framesPerSecond: 30);

            async Task Show()
            {
                await SamplePlayer.Enter(app, server, 1001);
                exhibit.Show(app);
            }
        }
        // App and server are disposed by now, so nothing of theirs still works in the folder.
        folder.Delete(recursive: true);
    }

    public void Tick() => server.Step();
}
