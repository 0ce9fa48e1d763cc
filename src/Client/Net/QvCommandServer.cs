using System.Reflection;

namespace Halden.Net;

/// <summary>
/// The door to the game's servers: sends commands, hands what arrives to whoever waits for it, else to its one handler.
/// A call whose answer never comes ends with its token: pass the token of the window or state that waits.
/// </summary>
public sealed class QvCommandServer
{
    readonly Dictionary<string, Action<object?>> handlers = [];

    /// <summary>False when the command could not be built; true says only that it was handed on.</summary>
    public Task<bool> SendCommandAndForget(object command, CancellationToken token = default) => Task.FromResult(false);
    public Task<bool> SendCommandAndForget<T>(CancellationToken token = default) where T : new() => SendCommandAndForget(new T(), token);

    /// <summary>True when the server commits the command, false when it rolls it back.</summary>
    public Task<bool> SendCommandWithTransaction(object command, CancellationToken token) => Task.FromResult(false);
    public Task<bool> SendCommandWithTransaction<T>(CancellationToken token) where T : new() => SendCommandWithTransaction(new T(), token);

    /// <summary>Sends, then waits for the next command of the reply's class; null when the command could not be built.</summary>
    public Task<TReply?> SendCommandAndWait<TReply>(object command, CancellationToken token) where TReply : class => Task.FromResult<TReply?>(null);
    public Task<TReply?> SendCommandAndWait<T, TReply>(CancellationToken token) where T : new() where TReply : class => SendCommandAndWait<TReply>(new T(), token);

    /// <summary>One handler for each command; it gets null when the arguments can't be read.</summary>
    public void RegisterHandler<T>(Action<T> callback) where T : class => handlers.TryAdd(NameOf<T>(), command => callback((T)command!));
    public void RegisterHandler<T>(Action callback) where T : class => handlers.TryAdd(NameOf<T>(), _ => callback());
    public void UnregisterHandler<T>(Action<T> callback) where T : class => handlers.Remove(NameOf<T>());
    public void UnregisterHandler<T>(Action callback) where T : class => handlers.Remove(NameOf<T>());

    static string NameOf<T>() => typeof(T).GetCustomAttribute<CommandDataAttribute>()?.Name ?? throw new ArgumentException($"{typeof(T)} is not a command.");
}
