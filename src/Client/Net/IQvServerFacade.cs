using Quillfen.Network.Connection;

namespace Halden.Net;

/// <summary>The game's connections to its servers: the main one and, during a match, that to the combat server.</summary>
public interface IQvServerFacade
{
    /// <summary>After each attempt to connect the main connection.</summary>
    event Action? onConnected;
    /// <summary>The main connection waits to be resumed, or has ended.</summary>
    event Action? onReconnect, onDisconnected;
    event Action<QvMessage>? onRecieve;
    event Action<Exception>? onError;
    /// <summary>Unix seconds.</summary>
    event Action<double>? onFrontTimeReceived;
    /// <summary>Of either connection, with whether it is the main one.</summary>
    event Action<SystemConnectionState, bool>? OnChangeStateMain;
    event Action<SystemConnectionState, bool>? OnChangeStateCombat;

    bool IsMainConnected { get; }
    bool IsCombatConnected { get; }
    bool IsCombatReconnectNeed { get; }

    void RegisterServerSettings(QvConnectionSettings connectionSettings);
    /// <summary>The result is the error, null when there is none.</summary>
    Task<string?> ConnectToMain();
    Task<string?> ConnectToCombat(string host, string backId, string authString);
    void Send(QvMessage message);
    void DisconnectFromMain();
    void DisconnectFromCombat();
    void ForceReconnect();
    Task<bool> ReconnectMain();
    Task<bool> ReconnectCombat();
}
