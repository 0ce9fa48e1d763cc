using System.ComponentModel;
using System.Diagnostics;

namespace Engine;

/// <summary>What the system tells the program and the program asks of it. A minimised window loses the focus and goes on running.</summary>
public sealed class SystemEvents
{
    static readonly string[] schemes = ["https", "http", "mailto"];
    static readonly TimeSpan longestFrame = TimeSpan.FromSeconds(3);

    DateTimeOffset? lastFrame;

    public event Action<bool>? FocusChanged;
    public event Action? Quitting;

    /// <summary>The program has stood still for so long, as when the machine sleeps. Raised before the first frame after it.</summary>
    public event Action<TimeSpan>? Slept;

    /// <summary>The system has no program for the address.</summary>
    public event Action<Uri>? OpenFailed;

    /// <summary>Takes the system's place where nothing must open.</summary>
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

    /// <summary>Before each frame. Nothing announces a sleep, and on some systems only the date runs on during it.</summary>
    public void NoteFrame(DateTimeOffset now)
    {
        var gap = now - (lastFrame ?? now);
        lastFrame = now;
        if (gap > longestFrame) Slept?.Invoke(gap);
    }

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
        if (process == null) return true; // A program that was running already has taken it.
        await process.WaitForExitAsync();
        return process.ExitCode == 0;
    }
}
