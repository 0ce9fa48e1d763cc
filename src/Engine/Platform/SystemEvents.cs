using System.ComponentModel;
using System.Diagnostics;

namespace Engine;

/// <summary>What the system tells the program and the program asks of it. A minimised window loses the focus and goes on running.</summary>
public sealed class SystemEvents
{
    static readonly string[] schemes = ["https", "http", "mailto"];

    public event Action<bool>? FocusChanged;
    public event Action? Quitting;

    /// <summary>The whole program has stood still for so long, as when the machine sleeps. A slow frame is no sleep.</summary>
    public event Action<TimeSpan>? Slept;

    /// <summary>The system has no program for the address.</summary>
    public event Action<Uri>? OpenFailed;

    /// <summary>When set, it gets the addresses in place of the system, so that a test opens no browser.</summary>
    public Action<Uri>? Opener { get; set; }

    /// <summary>Shows a title and a message on the desktop; null where that cannot be done.</summary>
    public Action<string, string>? Notifier { get; set; }

    public bool HasFocus
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            FocusChanged?.Invoke(value);
        }
    } = true;

    public void WakeUp(TimeSpan slept) => Slept?.Invoke(slept);
    /// <summary>The game itself wants to end: the window closes after this frame.</summary>
    public bool IsQuitRequested { get; set; }

    public void Quit() => Quitting?.Invoke();

    /// <summary>Opens a page or a letter in the player's own program for it. Addresses can come from outside, so nothing else is opened.</summary>
    public void Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var target) || !schemes.Contains(target.Scheme))
            throw new ArgumentException($"\"{address}\" is neither a page nor a letter.");
        Launch(target).Forget();
    }

    async Task Launch(Uri address)
    {
        try
        {
            if (Opener != null) Opener(address);
            else if (!await Start(address)) OpenFailed?.Invoke(address);
        }
        catch (Win32Exception)
        {
            OpenFailed?.Invoke(address);
        }
    }

    static async Task<bool> Start(Uri address)
    {
        using var process = Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true });
        if (process == null) return true; // A program that was running already has taken the address.
        await process.WaitForExitAsync();
        return process.ExitCode == 0;
    }
}
