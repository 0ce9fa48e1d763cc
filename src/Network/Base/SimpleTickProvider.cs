using Engine;

namespace Quillfen.Network.Base;

/// <summary>Ticks at the start of each frame, so that what has arrived is known before anything else moves.</summary>
public sealed class SimpleTickProvider : ITickProvider, IEarlyTickable, IDefaultBindGlobal
{
    public event Action? OnTick;

    public void EarlyTick() => OnTick?.Invoke();
}
