namespace Quillfen.Network.Base;

/// <summary>Calls once a frame, on the thread that owns the connections.</summary>
public interface ITickProvider
{
    event Action? OnTick;
}
