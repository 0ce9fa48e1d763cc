using System.Numerics;
using Quillfen.Stratum.Logging;
using Raylib_cs;
using SkiaSharp;
using static Raylib_cs.Raylib;

namespace Engine;

/// <summary>The window of the system: hands its input to the game and shows the game's frames.</summary>
public sealed class Window : IDisposable
{
    readonly Overlay overlay;
    readonly WorldRenderer renderer;
    readonly string graphicsDevice;
    readonly bool hasGraphicsCard;
    readonly WindowPlace place = new();
    double due, shown, trimmed;
    bool hasWorld, isClosing;
    SKRect undrawn;
    PlayerFolder? folder;

    public Window(string title, int width, int height)
    {
        WindowLog.Attach();
        // The window stays hidden until its first picture. A minimised one goes on playing.
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.HiddenWindow | ConfigFlags.AlwaysRunWindow;
        // Only macOS measures windows in points. Elsewhere this flag would scale the mouse's moves, but not its presses.
        if (OperatingSystem.IsMacOS()) flags |= ConfigFlags.HighDpiWindow;
        SetConfigFlags(flags);
        InitWindow(width, height, title);
        MouseButtonQueue.Attach();
        SetExitKey(KeyboardKey.Null);
        SetWindowMinSize(270, 270);
        SpareMemory.Limit();
        overlay = new();
        renderer = new();
        graphicsDevice = Gl.Device;
        hasGraphicsCard = !Gl.IsEmulated;
    }

    static Vector2 Pixels => new(GetRenderWidth(), GetRenderHeight());

    /// <summary>A window on another workspace counts as minimised.</summary>
    static bool IsVisible => !IsWindowMinimized() && Pixels is { X: >= 16, Y: >= 16 };

    /// <summary>Shown by the system in its lists of windows.</summary>
    public Sprite? Icon { get; init; }

    /// <summary>Puts the window where it stood at the end of the last game, and has its place kept for the next.</summary>
    public void Remember(PlayerFolder folder)
    {
        this.folder = folder;
        place.Restore(folder);
    }

    /// <summary>Tells the interface what it is shown on: the window may have a new size, or stand on another monitor.</summary>
    public void Measure(Screen screen)
    {
        var size = Pixels;
        if (screen.Pixels != size) screen.Resize((int)size.X, (int)size.Y);
        screen.Dpi = 96 * GetWindowScaleDPI().X;
        screen.GraphicsDevice = graphicsDevice;
        screen.HasGraphicsCard = hasGraphicsCard;
    }

    /// <summary>Shows a square picture at its place on the stage, over two colours, while the game itself is still being made.</summary>
    public void Greet(string picture, Vector2 middle, float size, SKColor top, SKColor bottom)
    {
        var window = new Vector2(GetScreenWidth(), GetScreenHeight());
        float scale = Math.Min(window.X / Screen.Stage.X, window.Y / Screen.Stage.Y);
        var corner = window / 2 + (new Vector2(middle.X - .5f, .5f - middle.Y) * Screen.Stage - new Vector2(size / 2)) * scale;
        // On Windows the library itself can't open a path with letters that the system's language lacks.
        var image = LoadImageFromMemory(Path.GetExtension(picture), Assets.Load(picture, File.ReadAllBytes) ?? []);
        var texture = LoadTextureFromImage(image);
        UnloadImage(image);
        SetTextureFilter(texture, TextureFilter.Bilinear);
        BeginDrawing();
        DrawRectangleGradientV(0, 0, (int)window.X, (int)window.Y, Paint(top), Paint(bottom));
        DrawTexturePro(texture, new(0, 0, texture.Width, texture.Height), new(corner, new Vector2(size * scale)), Vector2.Zero, 0, Color.White);
        Show();
        UnloadTexture(texture);

        static Color Paint(SKColor color) => new(color.Red, color.Green, color.Blue, color.Alpha);
    }

    public void Run(App app, int framesPerSecond)
    {
        Frame(app);
        if (Icon != null) ShowIcon(Icon); // Only now: the icon would hold up the first picture.
        using var sleepWatch = new SleepWatch(Uptime.Read);
        sleepWatch.Start();
        Action<SystemEvents> reportSleep = sleepWatch.Report;
        Action<App> frame = Frame;
        while (!isClosing && !app.System.IsQuitRequested)
        {
            double start = GetTime();
            app.Loop.Try(reportSleep, app.System);
            app.Loop.Try(frame, app);
            if (hasWorld && IsVisible) renderer.Quality.Note(GetTime() - start, .85 / framesPerSecond);
            Listen(app, 1.0 / framesPerSecond);
        }
        if (folder != null) app.Loop.Try(place.Save, folder);
        app.System.Quit();
    }

    public void Frame(App app)
    {
        app.System.HasFocus = IsWindowFocused();
        if (!IsVisible)
        {
            // The game goes on unseen, and the system forgets the picture.
            Advance(app);
            undrawn = SKRect.Create(app.Screen.Pixels.X, app.Screen.Pixels.Y);
            return;
        }
        Measure(app.Screen);
        Advance(app);
        // Once a second in any case: the system may have lost the picture behind another window.
        if (!app.World.IsInWindow && !hasWorld && undrawn.IsEmpty && GetTime() < shown + 1) return;
        Draw(app, undrawn);
        undrawn = SKRect.Empty;
        WindowInput.Read(app, Pixels, place); // Drawing has polled the input.
    }

    /// <summary>Shows everything anew and keeps the picture in a file.</summary>
    public void Save(App app, string file) => Draw(app, SKRect.Create(app.Screen.Pixels.X, app.Screen.Pixels.Y), file);

    public void Dispose()
    {
        overlay.Dispose();
        renderer.Dispose();
        CloseWindow();
    }

    /// <summary>A frame without its drawing.</summary>
    void Advance(App app) => undrawn = DrawList.Union(undrawn, app.Frame());

    void Draw(App app, SKRect changed, string? file = null)
    {
        int width = (int)app.Screen.Pixels.X, height = (int)app.Screen.Pixels.Y;
        bool hadWorld = hasWorld;
        hasWorld = app.World.IsInWindow;
        if (hasWorld != hadWorld) changed = SKRect.Create(width, height);
        BeginDrawing();
        renderer.Draw(app.World, app.Loop.Clock.Scaled, width, height, overlay.Show);
        app.Screen.Draw(overlay.Begin(width, height), changed, hasWorld);
        overlay.End(changed, hasWorld);
        if (file != null) overlay.Save(file);
        Show();
        place.Follow();
        if (!hasGraphicsCard) TrimNowAndThen();
        if (hasWorld == hadWorld) return;
        if (!hasWorld) renderer.ReleaseWindow();
        SpareMemory.Release();
    }

    /// <summary>An emulated graphics card takes buffers of ever new sizes from the heap, which riddles it with gaps.</summary>
    void TrimNowAndThen()
    {
        const double pause = 2;
        if (shown < trimmed + pause) return;
        trimmed = shown;
        Background.Run(SpareMemory.ReleaseGaps);
    }

    void Show()
    {
        bool isFirst = shown == 0;
        if (isFirst) ClearWindowState(ConfigFlags.HiddenWindow); // A hidden window loses what it is given.
        // The steps of EndDrawing, which itself would also write a screenshot at each F12.
        Rlgl.DrawRenderBatchActive();
        SwapScreenBuffer();
        Poll();
        if (isFirst) EngineConsole.Log("First picture");
        shown = GetTime();
    }

    /// <summary>The wish to close is kept, also while the game is still being made: the next poll forgets what this one has brought.</summary>
    void Poll()
    {
        PollInputEvents();
        isClosing |= WindowShouldClose();
    }

    static unsafe void ShowIcon(Sprite icon)
    {
        const int size = 128;
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888));
        icon.Draw(surface.Canvas, SKRect.Create(size, size));
        using var pixels = surface.PeekPixels();
        SetWindowIcon(new() { Data = (void*)pixels.GetPixels(), Width = size, Height = size, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
    }

    /// <summary>Until the next frame is due, hears the system every few milliseconds: a tap can be shorter than a frame.</summary>
    void Listen(App app, double frameTime)
    {
        do
        {
#pragma warning disable RS0030 // Here the loop itself rests.
            Thread.Sleep(4);
#pragma warning restore RS0030
            Poll();
            WindowInput.Read(app, Pixels, place);
            if (app.Loop.IsLoading) app.Loop.Try(Advance, app);
        }
        while (GetTime() < due);
        due = Math.Max(due + frameTime, GetTime());
    }
}
