using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// The letters on the player's keys. The window's library names a key after its place on an American keyboard, but Ctrl+A
/// is meant for the key with the letter A.
/// </summary>
static unsafe class KeyboardLayout
{
    /// <summary>The American keyboard in the order of its scan codes, from Q on.</summary>
    const string places = "QWERTYUIOP[]\r\0ASDFGHJKL;'`\0\\ZXCVBNM,./";
    const int firstCode = 16;

    /// <summary>The key that is named after what this one types. A layout without Latin letters leaves each key its name.</summary>
    public static KeyboardKey Read(KeyboardKey key)
    {
        int place = places.IndexOf((char)key);
        char typed = place < 0 ? '\0' : TypedBy(firstCode + place);
        return typed != 0 && char.IsAscii(typed) ? (KeyboardKey)char.ToUpperInvariant(typed) : key;
    }

    static char TypedBy(int scanCode)
    {
        const uint codeToKey = 1, usualKeyboard = 0x100;
        const int firstOfX = 8;
        if (OperatingSystem.IsWindows()) return (char)MapVirtualKeyW((uint)scanCode, codeToKey);
        if (!OperatingSystem.IsLinux()) return '\0';
        nint display = XServerButtons.Display;
        byte* state = stackalloc byte[32]; // It begins with the layout that is chosen now.
        return XkbGetState(display, usualKeyboard, state) == 0 ? (char)XkbKeycodeToKeysym(display, scanCode + firstOfX, state[0], 0) : '\0';
    }

    [DllImport("user32.dll")]
    static extern uint MapVirtualKeyW(uint code, uint kind);

    [DllImport("libX11.so.6")]
    static extern int XkbGetState(nint display, uint keyboard, byte* state);

    [DllImport("libX11.so.6")]
    static extern nuint XkbKeycodeToKeysym(nint display, int code, int layout, int level);
}
