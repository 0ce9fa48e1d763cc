using Engine;

namespace Bench.Client;

/// <summary>A window with the runtime, the graphics driver and the drawing library, but no game. It needs a process of its own.</summary>
static class EmptyWindow
{
    public const string Switch = "--empty-window";

    /// <summary>Prints the bytes that the process holds after some frames.</summary>
    public static int Run()
    {
        var files = Directory.CreateTempSubdirectory("bench");
        using var window = new Window("Empty", 540, 960);
        using var app = new App(new Loop(TimeProvider.System), new Clipboard(), new PlayerFolder(files.FullName), _ => { });
        for (int frame = 0; frame < 30; frame++) window.Frame(app);
        Console.WriteLine(Environment.WorkingSet);
        files.Delete(recursive: true);
        return 0;
    }
}
