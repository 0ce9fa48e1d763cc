using System.Diagnostics;

namespace Engine;

/// <summary>What the system tells the program and the program asks of it. A minimised window loses the focus and goes on running.</summary>
public sealed class SystemEvents
{
    static readonly string[] schemes = ["https", "http", "mailto"];

    public event Action<bool>? FocusChanged;
    public event Action? Quitting;

    /// <summary>Replaced where nothing must open.</summary>
    public Action<Uri> Opener { get; set; } = static address => Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();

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

    public void Quit() => Quitting?.Invoke();

    /// <summary>Opens a page or a letter in the player's own program for it. Addresses can come from outside, so nothing else is opened.</summary>
    public void Open(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var target) && schemes.Contains(target.Scheme)) Opener(target);
        else throw new ArgumentException($"\"{address}\" is neither a page nor a letter.");
    }
}
