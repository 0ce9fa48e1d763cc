using Engine;
using Quillfen.Stratum.Logging;
using Server.Host;

namespace Gallery;

/// <summary>Plays each exhibit in a game of its own, as fast as it can, and keeps what the window shows.</summary>
sealed class Photographer : TimeProvider, IDisposable
{
    const double frame = 1 / 30d;
    /// <summary>A sharper picture of what was drawn in haste comes some frames later.</summary>
    const int drawn = 3;
    readonly string folder;
    readonly Window window;
    readonly DirectoryInfo player = Directory.CreateTempSubdirectory("gallery");
    long now;

    public Photographer(string folder, int width, int height)
    {
        this.folder = Directory.CreateDirectory(folder).FullName;
        window = new("Gallery", width, height);
        EngineConsole.Received += (text, _, kind) => Failures += kind == ConsoleLineKind.Exception ? 1 : 0;
    }

    public int Failures { get; private set; }

    public override long GetTimestamp() => now;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override DateTimeOffset GetUtcNow() => new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero).AddTicks(now);

    public void Take(Exhibit exhibit)
    {
        using var server = new LocalServer(this, Path.Combine(player.FullName, "server", exhibit.Name), new Random(1));
        using var app = SampleApp.Create(this, server, player);
        window.Frame(app);
        var entering = SamplePlayer.Enter(app, server, 1001);
        while (!entering.IsCompleted) Step();
        entering.Forget();
        app.Loop.Try(exhibit.Show, app);
        for (int left = (int)Math.Ceiling(exhibit.After / frame); left > 0; left--) Step(isDrawn: left <= drawn);
        window.Save(app, Path.Combine(folder, $"{exhibit.Name}.png"));

        void Step(bool isDrawn = false)
        {
            now += (long)(frame * TimestampFrequency);
            server.Step();
            // What a camera shows in the interface may be its last picture before it rested.
            if (isDrawn || app.Scenes.Lasting.GetBelow<Camera>().Any(camera => camera.Target != null)) window.Frame(app);
            else app.Frame();
        }
    }

    public void Dispose()
    {
        window.Dispose();
        player.Delete(recursive: true);
    }
}
