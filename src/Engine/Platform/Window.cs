using System.Numerics;
using Raylib_cs;
using SkiaSharp;
using static Raylib_cs.Raylib;

namespace Engine;

/// <summary>The window of the system: hands its input to the game and shows the game's frames.</summary>
public sealed class Window : IDisposable
{
    static readonly Dictionary<KeyboardKey, EditCommand> editing = new()
    {
        [KeyboardKey.Left] = EditCommand.Left, [KeyboardKey.Right] = EditCommand.Right, [KeyboardKey.Home] = EditCommand.Home, [KeyboardKey.End] = EditCommand.End,
        [KeyboardKey.Backspace] = EditCommand.Backspace, [KeyboardKey.Delete] = EditCommand.Delete, [KeyboardKey.Enter] = EditCommand.Enter, [KeyboardKey.Escape] = EditCommand.Escape,
    };
    static readonly Dictionary<KeyboardKey, EditCommand> withControl = new()
    {
        [KeyboardKey.A] = EditCommand.SelectAll, [KeyboardKey.C] = EditCommand.Copy, [KeyboardKey.X] = EditCommand.Cut, [KeyboardKey.V] = EditCommand.Paste,
    };
    readonly Overlay overlay;
    readonly WorldRenderer renderer;
    double due, shown;
    bool hasWorld;

    public Window(string title, int width, int height)
    {
        SetTraceLogLevel(TraceLogLevel.Warning);
        SetConfigFlags(ConfigFlags.ResizableWindow);
        InitWindow(width, height, title);
        SetExitKey(KeyboardKey.Null);
        (overlay, renderer) = (new(), new());
    }

    public void Run(App app, int framesPerSecond)
    {
        while (!WindowShouldClose())
        {
            Frame(app);
            Listen(app, 1.0 / framesPerSecond);
        }
        app.System.Quit();
    }

    public void Frame(App app)
    {
        int width = GetRenderWidth(), height = GetRenderHeight();
        app.System.HasFocus = IsWindowFocused();
        if (width < 16 || height < 16)
        {
            // Minimised: the game goes on unseen.
            app.Loop.Frame();
            return;
        }
        if (app.Screen.Pixels != new Vector2(width, height)) app.Screen.Resize(width, height);
        var changed = app.Frame();
        bool hadWorld = hasWorld;
        hasWorld = app.World.IsInWindow; // Without it, frames in which nothing changes are not drawn.
        if (hasWorld || hadWorld) changed = SKRect.Create(width, height);
        // Once a second in any case: the system may have lost the picture behind another window.
        if (changed.IsEmpty && GetTime() < shown + 1) return;
        shown = GetTime();
        BeginDrawing();
        renderer.Draw(app.World, app.Loop.Clock.Scaled, width, height, overlay.Show);
        app.Screen.Draw(overlay.Begin(width, height, hasWorld), changed, hasWorld);
        overlay.End(hasWorld);
        EndDrawing(); // It polls the input.
        Read(app);
    }

    public void Save(string file) => overlay.Save(file);

    public void Dispose()
    {
        overlay.Dispose();
        renderer.Dispose();
        CloseWindow();
    }

    /// <summary>Until the next frame is due, hears the system every few milliseconds: a tap can be shorter than a frame.</summary>
    void Listen(App app, double frameTime)
    {
        do
        {
#pragma warning disable RS0030 // Here the loop itself rests.
            Thread.Sleep(4);
#pragma warning restore RS0030
            PollInputEvents();
            Read(app);
        }
        while (GetTime() < due);
        due = Math.Max(due + frameTime, GetTime());
    }

    static void Read(App app)
    {
        ReadPointer(app.Pointers, GetMousePosition() with { Y = GetRenderHeight() - GetMousePosition().Y });
        ReadKeys(app.Keyboard);
    }

    static void ReadPointer(Pointers pointers, Vector2 mouse)
    {
        pointers.Move(Pointer.Mouse, mouse);
        if (IsMouseButtonPressed(MouseButton.Left)) pointers.Down(Pointer.Mouse, mouse);
        if (IsMouseButtonReleased(MouseButton.Left)) pointers.Up(Pointer.Mouse, mouse);
        if (GetMouseWheelMove() is not 0 and var steps) pointers.Wheel(Pointer.Mouse, steps);
    }

    static void ReadKeys(Keyboard keyboard)
    {
        bool shift = IsKeyDown(KeyboardKey.LeftShift) || IsKeyDown(KeyboardKey.RightShift);
        bool control = IsKeyDown(KeyboardKey.LeftControl) || IsKeyDown(KeyboardKey.RightControl);
        for (int character = GetCharPressed(); character > 0; character = GetCharPressed()) keyboard.Type(char.ConvertFromUtf32(character));
        foreach (var (key, command) in editing)
            if (IsKeyPressed(key) || IsKeyPressedRepeat(key)) keyboard.Edit(command, shift);
        if (!control) return;
        foreach (var (key, command) in withControl)
            if (IsKeyPressed(key)) keyboard.Edit(command);
    }
}
