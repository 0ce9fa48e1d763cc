using System.Numerics;
using Raylib_cs;
using static Raylib_cs.Raylib;

namespace Engine;

/// <summary>Hands the game what the mouse and the keys have done since the last poll.</summary>
static class WindowInput
{
    static readonly Dictionary<KeyboardKey, EditCommand> editing = new()
    {
        [KeyboardKey.Left] = EditCommand.Left,
        [KeyboardKey.Right] = EditCommand.Right,
        [KeyboardKey.Home] = EditCommand.Home,
        [KeyboardKey.End] = EditCommand.End,
        [KeyboardKey.Backspace] = EditCommand.Backspace,
        [KeyboardKey.Delete] = EditCommand.Delete,
        [KeyboardKey.Escape] = EditCommand.Escape,
        [KeyboardKey.Enter] = EditCommand.Enter,
        [KeyboardKey.KpEnter] = EditCommand.Enter,
    };
    static readonly Dictionary<KeyboardKey, EditCommand> withControl = new()
    {
        [KeyboardKey.A] = EditCommand.SelectAll,
        [KeyboardKey.C] = EditCommand.Copy,
        [KeyboardKey.X] = EditCommand.Cut,
        [KeyboardKey.V] = EditCommand.Paste,
        [KeyboardKey.Left] = EditCommand.WordLeft,
        [KeyboardKey.Right] = EditCommand.WordRight,
        [KeyboardKey.Home] = EditCommand.Home,
        [KeyboardKey.End] = EditCommand.End,
    };

    static MouseCursor cursor;
    static KeyboardKey lastKey;

    public static void Read(App app, Vector2 pixels, WindowPlace place)
    {
        ReadPointer(app.Pointers, pixels);
        ReadKeys(app.Keyboard, place);
    }

    static void ReadPointer(Pointers pointers, Vector2 pixels)
    {
        var size = new Vector2(GetScreenWidth(), GetScreenHeight());
        var mouse = ToPixels(GetMousePosition());
        if (MouseButtonQueue.IsAttached) ReadQueuedButton(pointers, pixels);
        else
        {
            // During a long frame the mouse goes on after a press: the drag since then leads back to where it was.
            if (IsMouseButtonPressed(MouseButton.Left)) pointers.Down(Pointer.Mouse, ToPixels(GetMousePosition() - GetGestureDragVector() * size));
            if (IsMouseButtonReleased(MouseButton.Left)) pointers.Up(Pointer.Mouse, mouse);
        }
        pointers.Move(Pointer.Mouse, mouse);
        if (GetMouseWheelMove() is not 0 and var steps) pointers.Wheel(Pointer.Mouse, steps);
        ChangeCursor(CursorOf(pointers[Pointer.Mouse]));

        // On dense displays the mouse counts in larger steps than the picture. Windows gives a minimised window no size at all.
        Vector2 ToPixels(Vector2 point) =>
            size.X > 0 ? new(point.X * pixels.X / size.X, pixels.Y - point.Y * pixels.Y / size.Y) : pointers[Pointer.Mouse].Position;
    }

    static void ReadQueuedButton(Pointers pointers, Vector2 pixels)
    {
        while (MouseButtonQueue.TryTake(out var change))
        {
            var position = change.Position with { Y = pixels.Y - change.Position.Y };
            if (change.IsDown) pointers.Down(Pointer.Mouse, position);
            else pointers.Up(Pointer.Mouse, position);
        }
        // A window that is minimised under a press never hears of the release.
        if (IsWindowMinimized()) pointers.CancelPress(Pointer.Mouse);
    }

    /// <summary>Each call of SetMouseCursor has the system make a cursor, so it is not for every frame.</summary>
    static void ChangeCursor(MouseCursor wanted)
    {
        if (wanted != cursor) SetMouseCursor(wanted);
        cursor = wanted;
    }

    static MouseCursor CursorOf(Pointer mouse)
    {
        if (mouse.Hit?.Get<TextField>() != null) return MouseCursor.IBeam;
        return mouse.Hovered?.Get<Button>() is { IsLit: true } ? MouseCursor.PointingHand : MouseCursor.Default;
    }

    static void ReadKeys(Keyboard keyboard, WindowPlace place)
    {
        bool shift = IsKeyDown(KeyboardKey.LeftShift) || IsKeyDown(KeyboardKey.RightShift);
        bool control = IsKeyDown(KeyboardKey.LeftControl) || IsKeyDown(KeyboardKey.RightControl)
            || IsKeyDown(KeyboardKey.LeftSuper) || IsKeyDown(KeyboardKey.RightSuper);
        bool alt = IsKeyDown(KeyboardKey.LeftAlt);
        for (int character = GetCharPressed(); character > 0; character = GetCharPressed()) keyboard.Type(char.ConvertFromUtf32(character));
        // The queue also holds a key that went down and up again within one long frame.
        for (int key = GetKeyPressed(); key > 0; key = GetKeyPressed())
        {
            lastKey = (KeyboardKey)key;
            if (lastKey == KeyboardKey.F11 || lastKey == KeyboardKey.Enter && alt) place.ToggleFull();
            else if (lastKey == KeyboardKey.F12) keyboard.PressConsole();
            else Edit();
        }
        // A window would take the repeats of a held Enter for answers to whatever opens next.
        if (IsKeyPressedRepeat(lastKey) && keyboard.Focus != null) Edit();

        void Edit()
        {
            bool isKnown = control ? withControl.TryGetValue(KeyboardLayout.Read(lastKey), out var command) : editing.TryGetValue(lastKey, out command);
            if (isKnown) keyboard.Edit(command, shift);
        }
    }
}
