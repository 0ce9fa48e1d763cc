using Autofac;
using Engine;
using Gallery;
using Halden.App;
using Quillfen.Network.Http;
using Quillfen.Network.Sockets;
using Server.Host;
using Server.Links;
using SkiaSharp;

namespace Bench.Client;

/// <summary>The game of a new player who has signed in, with its server.</summary>
sealed class MenuGame : IDisposable
{
    readonly DirectoryInfo files = Directory.CreateTempSubdirectory("bench");
    readonly FrameTime time = new();
    readonly LocalServer server;

    public MenuGame()
    {
        server = new(time, Path.Combine(files.FullName, "server"), new Random(1));
        App = new(new Loop(time), new Clipboard(), new(Path.Combine(files.FullName, "player")), builder =>
        {
            ProjectInstaller.Install(builder);
            builder.RegisterInstance<IWebSocketFactory>(new MemorySockets { Server = server });
            builder.RegisterInstance<IRequestResponseManager>(new ServiceLink { Server = server });
        });
        App.Screen.Resize(1080, 1920);
        var entering = SamplePlayer.Enter(App, server, 1001);
        while (!entering.IsCompleted) Frame();
        entering.Forget();
    }

    public App App { get; }

    /// <summary>One frame up to its drawing; returns what has changed.</summary>
    public SKRect Frame()
    {
        StepServer();
        return App.Frame();
    }

    /// <summary>The milliseconds of a frame in which the view scrolls down or up, up to the calls that draw.</summary>
    public double TimeScrolling(Watch watch, ScrollView scroll, double framesPerWay, int warmUpFrames)
    {
        using var canvas = new SKNoDrawCanvas(1080, 1920);
        void Scroll()
        {
            scroll.NormalizedPosition = scroll.NormalizedPosition with { Y = Ease.PingPong(App.Loop.Clock.Frame / framesPerWay) };
            App.Screen.Draw(canvas, Frame());
        }
        for (int i = 0; i < warmUpFrames; i++) Scroll();
        return watch.Time(Scroll) / 1e6;
    }

    /// <summary>Lets the time of one frame go by, for the server alone.</summary>
    public void StepServer()
    {
        time.Now++;
        server.Step();
    }

    public void Dispose()
    {
        App.Dispose();
        server.Dispose();
        files.Delete(recursive: true);
    }
}
