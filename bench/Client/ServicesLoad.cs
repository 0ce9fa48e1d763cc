/*
 * Times the first loading of all services in a fresh process. Take starts the bench again with
 * this measure's name as argument; the child finds the name in its command line, runs Load itself
 * and prints the figure, which the parent reads.
 */
using System.Diagnostics;
using Engine;
using Halden.App;
using Halden.Data.Sync;

namespace Bench.Client;

/// <summary>All services prepare themselves for the first time in a process. Peer: our limit.</summary>
sealed class ServicesLoad : IMeasure
{
    /// <summary>
    /// Also the argument for the child and the start of its output line, so the three must agree.
    /// </summary>
    public string Name => "services.load";
    public string Unit => "ms";

    /// <summary>Other measures would warm it up, so it gets a process of its own.</summary>
    public (double, double?) Take(Watch watch) => (Environment.GetCommandLineArgs().Contains(Name) ? Load() : LoadAlone(), 300);

    double LoadAlone()
    {
        using var bench = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [Name]) { RedirectStandardOutput = true })!;
        // Single throws unless exactly one line starts with the name; the figure is its second
        // field, after a tab.
        string figures = bench.StandardOutput.ReadToEnd().Split('\n').Single(line => line.StartsWith(Name));
        return double.Parse(figures.Split('\t')[1]);
    }

    static double Load()
    {
        var player = Directory.CreateTempSubdirectory("bench");
        using var app = new App(new Loop(TimeProvider.System), new Clipboard(), new PlayerFolder(player.FullName), ProjectInstaller.Install);
        var files = app.Scope.Get<StaticFileController>();
        // The folders must exist before files are copied or written into them.
        foreach (string tag in new[] { "dict", "l10n" }) Directory.CreateDirectory(files.GetPath(tag));
        foreach (string file in Directory.GetFiles(Assets.PathOf("data"))) File.Copy(file, files.GetPath("dict", Path.GetFileName(file)));
        foreach (string language in new[] { "en_US", "ru_RU" }) File.WriteAllText(files.GetPath("l10n", $"client.{language}.loc"), "{}");

        // ToArray creates the services before the clock starts, so that only their loading is
        // timed.
        var services = app.Scope.Get<IEnumerable<IService>>().ToArray();
        long start = Stopwatch.GetTimestamp();
        Task.WaitAll(services.Select(service => service.LoadService(default)));
        double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        player.Delete(recursive: true);
        return time;
    }
}
