using System.Numerics;
using System.Runtime.InteropServices;
using Autofac;
using Engine;
using Halden.App;
using Halden.Net;
using Halden.Scenarios;
using Halden.Ui;
using Quillfen.Network.Http;
using Quillfen.Network.Sockets;
using Quillfen.Stratum.Logging;
using Server.Host;
using Server.Links;
using SkiaSharp;

namespace Tests;

/// <summary>
/// The game without a window, on a clock that the test moves. It is played by the names of objects.
/// An exception or a logged error fails the test, unless <see cref="Fail"/> or <see cref="ExpectErrors"/> declares it.
/// </summary>
sealed class HeadlessGame : TimeProvider, IDisposable
{
    const double frame = 1 / 30d;
    readonly SKSurface surface;
    readonly PlayerFolder player;
    readonly Action<ContainerBuilder>? install;
    readonly string? serverFolder;
    readonly Random serverRandom;
    readonly List<Exception> failures = [];
    readonly List<(string Text, string StackTrace)> errors = [];
    readonly List<string> expectedErrors = [], expectedExceptions = [];
    readonly int thread = Environment.CurrentManagedThreadId;
    readonly MemorySockets? sockets;
    readonly List<Scope> others = [];
    SKRect unpainted;
    long now;
    DateTimeOffset firstDate = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>To print every command of every game would take a sixth of the tests' time.</summary>
    static HeadlessGame() => EngineConsole.Output = (text, stackTrace, kind) =>
    {
        if (kind != ConsoleLineKind.Log) EngineConsole.Print(text, stackTrace, kind);
    };

    /// <param name="install">Binds what the test needs in place of the whole game.</param>
    /// <param name="player">A player who has played before; else a new one.</param>
    /// <param name="server">The folder of a local server, which then plays along on the same clock.</param>
    /// <param name="seed">Of all that the server leaves to chance.</param>
    public HeadlessGame(
        int width = 1080, int height = 1920, Action<ContainerBuilder>? install = null, PlayerFolder? player = null,
        string? server = null, int seed = 1)
    {
        ServiceAddress.Local = new("http://server.local");
        LogManager.Instance.UregisterAll();
        LogManager.Instance.RegisterLogHandler(new EngineConsoleLogger());
        EngineConsole.Received += Hear;
        if (player == null) OwnFolder = Directory.CreateTempSubdirectory("player");
        this.player = player ?? new(OwnFolder!.FullName);
        this.install = install;
        serverFolder = server;
        serverRandom = new(seed);
        if (server != null)
        {
            sockets = new();
            StartServer();
        }
        App = MakeApp();
        HasLessons = false;
        App.Screen.Resize(width, height);
        surface = SKSurface.Create(new SKImageInfo(width, height));
    }

    /// <summary>Whatever it throws comes out of the call that lets time pass.</summary>
    public event Action? BeforeFrame;

    /// <summary>With the name of what is about to be clicked.</summary>
    public event Action<string>? BeforeClick;

    public App App { get; private set; }
    public LocalServer? Server { get; private set; }

    /// <summary>It is deleted when the game ends.</summary>
    public DirectoryInfo? OwnFolder { get; set; }

    /// <summary>All that the game asks of other computers.</summary>
    public ServiceLink Link { get; } = new();

    /// <summary>The server can't be reached, by calls or by connections. What was open breaks.</summary>
    public bool IsOffline
    {
        set
        {
            Link.Server = value ? null : Server;
            sockets!.Server = value ? null : Server;
            if (value) sockets.Cut();
        }
    }

    /// <summary>In seconds: how long commands and calls wait for their answers. Without it the server answers at once.</summary>
    public double RoundTrip
    {
        set
        {
            sockets!.Delay = (int)Math.Round(value / 2 / frame);
            Link.Delay = TimeSpan.FromSeconds(Math.Max(value / 2, .001));
            Link.DelayOfAnswers = TimeSpan.FromSeconds(value / 2);
        }
    }

    /// <summary>The server takes what comes over its connections and says nothing.</summary>
    public bool IsServerAsleep { get; set; }

    /// <summary>Whether the player is led through the lessons that he has not finished. Else he has finished all of them.</summary>
    public bool HasLessons
    {
        get;
        set
        {
            field = value;
            App.Scope.TryGet<TutorialController>()?.SkipsLessons = !value;
        }
    }

    /// <summary>Where the player is.</summary>
    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

    public SceneObject Root => App.Screen.Object;

    public override long GetTimestamp() => now;
    public override TimeZoneInfo LocalTimeZone => Zone;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override DateTimeOffset GetUtcNow() => firstDate.AddTicks(now);

    /// <summary>Puts the game and its server into developer mode; before the game begins.</summary>
    public void Develop()
    {
        App.Scope.Get<GameSettings>().connectionSettings.debug = 1;
        Server!.Get<DeveloperMode>().IsOn = true;
    }

    /// <summary>Opens a registered template below all popups and lets it settle.</summary>
    public T Open<T>(string key) where T : Component
    {
        var view = Template.Make<T>(key)!;
        (App.Scope.TryGet<GuiController>()?.GetRoot(UILayerEnum.Main)?.Object ?? Root).Add(view.Fill().Object);
        Run();
        return view;
    }

    public void Run(double seconds = frame)
    {
        for (double left = seconds; left > frame / 2; left -= frame)
        {
            BeforeFrame?.Invoke();
            now += (long)(frame * TimestampFrequency);
            if (!IsServerAsleep) Server?.Step();
            var changed = App.Frame();
            if (!changed.IsEmpty) unpainted = unpainted.IsEmpty ? changed : SKRect.Union(unpainted, changed);
        }
        if (failures.Count > 0) throw new AggregateException(failures);
        CheckErrors();
    }

    /// <summary>Declares the errors that the test provokes: a logged error that contains one of the texts does not fail it.</summary>
    public void ExpectErrors(params string[] texts) => expectedErrors.AddRange(texts);

    /// <summary>The same for a logged exception that may or may not come.</summary>
    public void ExpectException(string text) => expectedExceptions.Add(text);

    /// <summary>A start may lose its server halfway.</summary>
    public void ExpectBrokenStart() => expectedExceptions.AddRange(["Cannot init payments", "Content download failed", "Failed to download"]);

    /// <summary>Takes back all that was declared.</summary>
    public void ExpectNoErrors()
    {
        expectedErrors.Clear();
        expectedExceptions.Clear();
    }

    /// <summary>The game dies without a word and without saving anything, and is started again. Its server lives on.</summary>
    public void KillClient()
    {
        var pixels = App.Screen.Pixels;
        var files = Directory.GetFiles(player.Folder, "*", SearchOption.AllDirectories).ToDictionary(file => file, File.ReadAllBytes);
        sockets!.Abandon();
        EngineConsole.Received -= Hear; // A killed process says nothing more.
        DismissOthers();
        App.Dispose();
        EngineConsole.Received += Hear;
        foreach (string file in Directory.GetFiles(player.Folder, "*", SearchOption.AllDirectories)) File.Delete(file);
        foreach (var (file, content) in files) File.WriteAllBytes(file, content);

        App = MakeApp();
        HasLessons = HasLessons;
        App.Screen.Resize((int)pixels.X, (int)pixels.Y);
        App.Begin();
    }

    /// <summary>The server dies with all that is not in its database, and is started again. The game lives on.</summary>
    public void KillServer()
    {
        sockets!.Cut();
        DismissOthers();
        Server!.Dispose();
        StartServer();
    }

    /// <summary>Runs what has to fail, as a rule once: it is no failure of the test.</summary>
    public void Fail(Action failing, int times = 1)
    {
        int before = failures.Count;
        failing();
        Assert.Equal(before + times, failures.Count);
        failures.RemoveRange(before, times);
    }

    /// <summary>Another player's client without its interface, connected to the same server.</summary>
    public Scope Join(long player)
    {
        var client = NetworkClient.Make(App.Loop, sockets!);
        client.Get<QvCommandServer>().Unhandled = _ => { }; // It has no features, so most pushes find no handler.
        others.Add(client);
        NetworkClient.Introduce(client, Server!, player, "ws://memory");
        NetworkClient.Connect(client, Run);
        return client;
    }

    /// <summary>The clients that have joined go without a word.</summary>
    public void DismissOthers()
    {
        others.ForEach(client => client.Dispose());
        others.Clear();
    }

    /// <summary>Lets time go by without frames, as when the computer sleeps.</summary>
    public void Pass(TimeSpan time) => now += time.Ticks;

    /// <summary>Sets the date forward and lets the server see it. No other clock moves, so connections stay.</summary>
    public void MoveCalendar(TimeSpan time)
    {
        firstDate += time;
        Run(5.5);
    }

    /// <summary>The first visible object with a name, or along a path of names parted by slashes.</summary>
    public SceneObject See(string name) => TrySee(name) ?? throw new Xunit.Sdk.XunitException($"{name} is not on the screen.");

    public SceneObject? TrySee(string name) => FindBelow(Root, name.Split('/'));

    /// <summary>Moves the mouse to it; false when it is not on the screen, or something covers it.</summary>
    public bool PointAt(string name)
    {
        if (TrySee(name) is not { } item) return false;
        App.Pointers.Move(Pointer.Mouse, Middle(name));
        return App.Pointers[Pointer.Mouse].Hit?.ToString().Contains(item.ToString()) == true;
    }

    /// <summary>Sooner than half a second after a click at the same spot, it presses nothing that has come there since.</summary>
    public void Click(string name)
    {
        BeforeClick?.Invoke(name);
        var middle = Middle(name);
        if (!PointAt(name))
            throw new Xunit.Sdk.XunitException($"{name} cannot be clicked: {App.Pointers[Pointer.Mouse].Hit?.ToString() ?? "nothing"} is there.");
        App.Pointers.Down(Pointer.Mouse, middle);
        Run();
        App.Pointers.Up(Pointer.Mouse, middle);
        Run();
    }

    public void Drag(string name, float x, float y, int steps = 6, bool release = true)
    {
        var start = Middle(name);
        App.Pointers.Down(Pointer.Mouse, start);
        for (int step = 1; step <= steps; step++)
        {
            App.Pointers.Move(Pointer.Mouse, start + new Vector2(x, y) * step / steps);
            Run();
        }
        if (release) App.Pointers.Up(Pointer.Mouse, start + new Vector2(x, y));
    }

    /// <summary>Paints what is on the screen, for whoever only wants to hear of failures.</summary>
    public void Look()
    {
        Paint().Dispose();
        Run();
    }

    /// <summary>The colour in the middle of an object, as it was drawn last.</summary>
    public SKColor Colour(string name)
    {
        using var picture = Paint();
        using var pixels = picture.PeekPixels();
        var middle = Middle(name);
        return pixels.GetPixelColor((int)middle.X, (int)(picture.Height - middle.Y));
    }

    /// <summary>Whether a colour is anywhere within an object's rectangle.</summary>
    public bool Shows(string name, SKColor color)
    {
        using var picture = Paint();
        using var pixels = picture.PeekPixels();
        var rect = See(name).Rect;
        Vector2 low = App.Screen.ToPixels(rect.Corner(0)), high = App.Screen.ToPixels(rect.Corner(2));
        for (float x = low.X; x < high.X; x++)
            for (float y = low.Y; y < high.Y; y++)
                if (pixels.GetPixelColor((int)x, (int)(picture.Height - y)) == color) return true;
        return false;
    }

    public void Save(string name)
    {
        string folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "pictures")).FullName;
        using var image = Paint();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(Path.Combine(folder, $"{name}.png"));
        data.SaveTo(stream);
    }

    public void Dispose()
    {
        bool hasFailed = Marshal.GetExceptionPointers() != 0; // Something was thrown, and not yet caught.
        DismissOthers();
        App.Dispose();
        Server?.Dispose();
        EngineConsole.Received -= Hear;
        surface.Dispose();
        OwnFolder?.Delete(recursive: true);
        SynchronizationContext.SetSynchronizationContext(null);
        if (hasFailed) return; // What the closing brings would hide it.
        if (failures.Count > 0) throw new AggregateException("The game does not end cleanly.", failures);
        CheckErrors();
    }

    App MakeApp() => new(new Loop(this) { Random = new(1) }, new Clipboard(), player, builder =>
    {
        if (install == null) ProjectInstaller.Install(builder);
        builder.RegisterInstance<IRequestResponseManager>(Link);
        install?.Invoke(builder);
        if (sockets != null) builder.RegisterInstance<IWebSocketFactory>(sockets);
    });

    void StartServer()
    {
        Server = new(this, serverFolder!, serverRandom) { Failed = failures.Add };
        Balance.SetStartMoney(Server);
        IsOffline = false;
    }

    void CheckErrors()
    {
        // Each thread has its own log. That keeps parallel games apart, but a game that moved would hear another's lines.
        Assert.True(thread == Environment.CurrentManagedThreadId, "The game has left the thread that made it.");
        var unexpected = errors.FindAll(error => !expectedErrors.Exists(error.Text.Contains));
        errors.Clear();
        if (unexpected.Count == 0) return;
        string lines = string.Join('\n', unexpected.Select(error => error.Text).Distinct());
        Assert.Fail($"Errors were logged that {nameof(ExpectErrors)} does not declare:\n{lines}\n"
            + $"The first came from:\n{unexpected[0].StackTrace}");
    }

    void Hear(string text, string stackTrace, ConsoleLineKind kind)
    {
        if (kind == ConsoleLineKind.Exception && !expectedExceptions.Exists(text.Contains)) failures.Add(new($"{text}\n{stackTrace}"));
        else if (kind is ConsoleLineKind.Error or ConsoleLineKind.Assert) errors.Add((text, stackTrace));
    }

    /// <summary>Most tests never look, so nothing is painted before.</summary>
    SKImage Paint()
    {
        App.Screen.Draw(surface.Canvas, unpainted);
        unpainted = SKRect.Empty;
        return surface.Snapshot();
    }

    Vector2 Middle(string name)
    {
        var rect = See(name).Rect;
        return App.Screen.ToPixels((rect.Corner(0) + rect.Corner(2)) / 2);
    }

    static SceneObject? FindBelow(SceneObject parent, ReadOnlySpan<string> path)
    {
        if (path.IsEmpty) return parent;
        for (int index = 0; index < parent.Children.Count; index++)
        {
            var child = parent.Children[index];
            if (!child.IsLive) continue;
            var found = child.Name == path[0] ? FindBelow(child, path[1..]) : null;
            found ??= FindBelow(child, path);
            if (found != null) return found;
        }
        return null;
    }
}
