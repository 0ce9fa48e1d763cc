using Engine;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Handlers;

/// <summary>Hears one command as long as the battle lasts.</summary>
public abstract class BaseHandler<T> : IGameCommandHandler where T : class, IData
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    bool disposed;

    public void Constructor()
    {
        commandServer.RegisterHandler<T>(Receive);
        OnInitialization();
    }

    public virtual void Dispose()
    {
        if (disposed) return;
        disposed = true;
        commandServer.UnregisterHandler<T>(Receive);
        GC.SuppressFinalize(this);
    }

    /// <summary>Called when the container has filled the [ZInject] fields, before the first command comes.</summary>
    protected virtual void OnInitialization() { }

    protected abstract void OnCommandReceived(T command);

    /// <summary>Null stands for a command that could not be read. It has been logged already.</summary>
    void Receive(T? command)
    {
        if (command != null) OnCommandReceived(command);
    }
}
