using System.Diagnostics;

namespace Bench.Load;

/// <summary>The built program as a server, under a <see cref="Crowd"/>: first in peace, then beside two hostile clients.</summary>
abstract class ServerLoad(string name, string unit, Func<ServerLoad.Figures, (double, double?)> choose) : IMeasure
{
    static readonly Uri address = new("http://127.0.0.1:18099");
    static readonly TimeSpan countdown = TimeSpan.FromSeconds(8), phase = TimeSpan.FromSeconds(6);
    static readonly Lazy<Figures> figures = new(() => Task.Run(Run).Result);

    public string Name => name;
    public string Unit => unit;

    public (double, double?) Take(Watch watch) => choose(figures.Value);

    static async Task<Figures> Run()
    {
        var folder = Directory.CreateTempSubdirectory("load");
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), ["--serve", "--server", $"{address}"])
        {
            RedirectStandardOutput = true,
            Environment = { ["XDG_DATA_HOME"] = folder.FullName },
        };
        using var server = Process.Start(start)!;
        try
        {
            await server.StandardOutput.ReadLineAsync(); // It listens.
            _ = server.StandardOutput.ReadToEndAsync();
            using var crowd = new Crowd(address);
            await crowd.Gather();
            await Task.Delay(countdown);
            double calm = await crowd.Measure(phase);
            crowd.Disturb();
            double flooded = await crowd.Measure(phase);
            server.Refresh();
            return new(calm, flooded, server.PeakWorkingSet64 / 1e6);
        }
        finally
        {
            server.Kill();
            await server.WaitForExitAsync();
            folder.Delete(recursive: true);
        }
    }

    public sealed record Figures(double Calm, double Flooded, double Megabytes);
}

/// <summary>The 99th percentile of a command's round trip. Peer: our limit.</summary>
sealed class CalmLoad() : ServerLoad("server.load", "ms", figures => (figures.Calm, 10));

/// <summary>The same under the flood. Peer: the figure in peace; our limit is three times that.</summary>
sealed class FloodedLoad() : ServerLoad("server.load.flood", "ms", figures => (figures.Flooded, figures.Calm));

/// <summary>The most that the process has held. Peer: our limit.</summary>
sealed class LoadMemory() : ServerLoad("server.load.memory", "MB", figures => (figures.Megabytes, 250));
