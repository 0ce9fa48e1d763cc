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

    /// <summary>The marked fields are filled, and no command has come yet.</summary>
    protected virtual void OnInitialization() { }

    protected abstract void OnCommandReceived(T command);

    /// <summary>A command that can't be read has been logged and changes nothing.</summary>
    void Receive(T? command)
    {
        if (command != null) OnCommandReceived(command);
    }
}
