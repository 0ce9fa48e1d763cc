using Quillfen.Network.Base;

namespace Server.Links;

/// <summary>The steps of the server, for the time limits of its connections.</summary>
public sealed class Ticks : ITickProvider
{
    public event Action? OnTick;

    public void Tick() => OnTick?.Invoke();
}
