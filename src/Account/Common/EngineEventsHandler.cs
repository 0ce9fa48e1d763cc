using Engine;

namespace Quillfen.Kinlay.Common;

public interface IEngineEventsHandler
{
    event Action? OnPaused, OnResumed;
}

/// <summary>Tells when the player turns to something else and comes back, as from a store's window.</summary>
public sealed class EngineEventsHandler : IEngineEventsHandler, IInitializable, IDefaultBindGlobal
{
    public EngineEventsHandler(SystemEvents system)
    {
        system.FocusChanged += hasFocus => (hasFocus ? OnResumed : OnPaused)?.Invoke();
        // A machine's sleep is known only when it is over.
        system.Slept += _ =>
        {
            OnPaused?.Invoke();
            OnResumed?.Invoke();
        };
    }

    /// <summary>The handler of the game that runs on this thread, for code that is not injected.</summary>
    [field: ThreadStatic] public static IEngineEventsHandler? Instance { get; private set; }

    public event Action? OnPaused, OnResumed;

    public void Initialize() => Instance = this;
}
