using Engine;

namespace Quillfen.Kinlay.Common;

public interface IEngineEventsHandler
{
    event Action? OnPaused, OnResumed;
}

/// <summary>Tells when the player turns to something else and comes back, as from a store's window.</summary>
public sealed class EngineEventsHandler : IEngineEventsHandler, IDefaultBindGlobal
{
    public EngineEventsHandler(SystemEvents system) => system.FocusChanged += hasFocus => (hasFocus ? OnResumed : OnPaused)?.Invoke();

    public event Action? OnPaused, OnResumed;
}
