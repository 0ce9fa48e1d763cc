/*
 * Gives the states of a connection their shared defaults and their way to the next state. The
 * machine calls Enter, which stores it and runs OnEnter, then forwards calls and socket events to
 * the state until OnExit. By default, user calls throw, messages are only reported, and an
 * unexpected opening closes the socket. Changes go through ChangeState or CloseConnection back to
 * the machine.
 */
using Quillfen.Network.Messages;
using Quillfen.Network.Sockets;

namespace Quillfen.Network.Connection;

/// <summary>
/// How a connection answers in one of its states. What stands here holds for each state that does not override it.
/// </summary>
abstract class ConnectionStateBase
{
    WSystemConnectionSM machine = null!;

    public abstract SystemConnectionState SystemState { get; }
    protected WSystemConnectionContext Context => machine.Context;
    protected SystemConnectionSettings Settings => Context.ConnectionSettings;

    public void Enter(WSystemConnectionSM owner)
    {
        // Set before OnEnter, because Context and Settings are read through it, and OnEnter may
        // already change the state.
        machine = owner;
        OnEnter();
    }

    protected virtual void OnEnter() { }
    public virtual void OnExit() { }

    public virtual void Connect() => throw new WrongStateException($"Cannot Connect connection in {GetType().Name} state");
    public virtual void Disconnect() => throw new WrongStateException($"Cannot Disconnect connection in {GetType().Name} state");
    public virtual void Pause() => throw new WrongStateException($"Cannot pause connection in {GetType().Name} state");

    public virtual void HandleMessage(IWMessage message) =>
        machine.Report(new WrongStateException($"Cannot handle messages in {GetType().Name} state"));
    /// <summary>
    /// Not virtual, so it holds in all states: the code is fatal and rules out resuming.
    /// </summary>
    public void HandleUnreadablePackage(Exception error) =>
        CloseConnection(FatalErrorsCodes.PackageParseError, new WWorkingException("Unreadable package", error));
    public virtual void HandleConnectionOpend() =>
        CloseConnection(FatalErrorsCodes.UnknownError, new WrongStateException("Connection opened in wrong state!"));
    /// <summary>
    /// The socket has already ended, so its arguments are handed on instead of a code to close
    /// with. The own code in DisconnectingState then stays 0, which CanReconnect lets through, so
    /// the socket's code, the key and allowReconnect decide.
    /// </summary>
    public virtual void HandleConnectionClosed(WebSocketCloseArgs closed) => ChangeState(new DisconnectingState(closed), closed.error);

    protected void ChangeState(ConnectionStateBase next, Exception? error = null) => machine.SetCurrentState(next, error);

    /// <summary>Closes the socket and waits for its end.</summary>
    protected void CloseConnection(ushort closeCode, Exception? error = null) => ChangeState(new DisconnectingState(closeCode), error);
}
