namespace Engine;

/// <summary>What the system tells the program. A minimised window loses the focus and goes on running.</summary>
public sealed class SystemEvents
{
    public event Action<bool>? FocusChanged;
    public event Action? Quitting;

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
}
