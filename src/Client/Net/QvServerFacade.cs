using Engine;
using Halden.App;
using Quillfen.Network.Base;
using Quillfen.Network.Connection;
using Quillfen.Network.Http;
using Quillfen.Network.Sockets;
using Quillfen.Stratum.Json;
using Quillfen.Stratum.Logging;

namespace Halden.Net;

/// <summary>
/// The game's connections to its servers: the main one and, during a match, that to the combat server.
/// Each connection keeps its own state and leaves the other's alone.
/// </summary>
public sealed class QvServerFacade : IQvServerFacade, IInitializable, IDefaultBindGlobal
{
    [ZInject] readonly IJsonParser jsonParser = null!;
    [ZInject] readonly IWebSocketFactory sockets = null!;
    [ZInject] readonly ITickProvider ticks = null!;
    [ZInject] readonly Loop loop = null!;
    [ZInject] readonly GameSettings gameSettings = null!;

    QvConnectionSettings? settings;

    public event Action<QvMessage>? onRecieve;
    public event Action? onConnected, onReconnect, onDisconnected;
    public event Action<Exception>? onError;
    public event Action<SystemConnectionState, bool>? OnChangeStateMain, OnChangeStateCombat;
    public event Action<double>? onFrontTimeReceived;

    public QvMultiServer Main { get; private set; } = null!;
    public QvMultiServer Combat { get; private set; } = null!;

    public bool IsMainConnected => Main.IsConnected;
    public bool IsCombatConnected => Combat.IsConnected;
    public bool IsCombatReconnectNeed => Combat.IsWanted;

    public void Initialize()
    {
        Main = CreateServer();
        Combat = CreateServer();
    }

    public void RegisterServerSettings(QvConnectionSettings connectionSettings)
    {
        DisconnectFromMain();
        settings = connectionSettings;
    }

    /// <summary>The result is the error, null when there is none.</summary>
    public async Task<string?> ConnectToMain()
    {
        if (Main.IsConnected) return null;
        string? error = await Main.ConnectToFacade(settings ?? throw new InvalidOperationException("The main server is not known yet"));
        onConnected?.Invoke();
        return error;
    }

    public Task<string?> ConnectToCombat(string host, string backId, string authString)
    {
        string address = CombatAddress(host);
        EngineConsole.Log($"ConnectToCombat: Websocket front host {address}");
        var connectionSettings = new QvConnectionSettings(authString, gameSettings.connectionSettings.someExtra);
        connectionSettings.Add(new() { host = address, id = backId }, isMainBack: true);
        return Combat.ConnectToFacade(connectionSettings);
    }

    public Task<bool> ReconnectMain() => Main.Reconnect();
    public Task<bool> ReconnectCombat() => Combat.Reconnect();

    /// <summary>Ends both connections, since a match can't go on without the main one.</summary>
    public void DisconnectFromMain()
    {
        Main.DisconnectFromBacks();
        Combat.DisconnectFromBacks();
    }

    public void DisconnectFromCombat() => Combat.DisconnectFromBacks();

    /// <summary>Drops the main socket, so that the connection is resumed on another.</summary>
    public void ForceReconnect() => Main.Pause();

    /// <summary>Never fails: what can't be sent is logged and tells its own callbacks.</summary>
    public void Send(QvMessage message)
    {
        try
        {
            (Combat.Has(message.destBackId) ? Combat : Main).Send(message);
        }
        catch (Exception error)
        {
            EngineConsole.LogError($"Connection error on send message: {error.Message}.");
            message.ShootFailedToSendEvent();
        }
    }

    /// <summary>The server names itself with port 80, but its sockets do not listen there.</summary>
    string CombatAddress(string host)
    {
        string name = host.Split("://")[^1];
        if (name.EndsWith(":80") && !host.StartsWith("https://")) name = name[..^":80".Length];
        string scheme = ServiceAddress.IsPlain(name) ? Uri.UriSchemeWs : gameSettings.connectionSettings.combatScheme;
        return $"{scheme}://{name}/websocket/";
    }

    QvMultiServer CreateServer()
    {
        var server = new QvMultiServer(jsonParser, sockets, ticks, loop);
        server.OnTimeReceived += time => onFrontTimeReceived?.Invoke(time.ToUnixTimeMilliseconds() / 1000d);
        server.onError += error => onError?.Invoke(error);
        server.OnStateChanged += state => OnStateChanged(state, isMain: server == Main);
        server.onReceive += (backId, message) =>
        {
            message.destBackId = backId;
            onRecieve?.Invoke(message);
        };
        return server;
    }

    void OnStateChanged(SystemConnectionState state, bool isMain)
    {
        OnChangeStateMain?.Invoke(state, isMain);
        if (!isMain) OnChangeStateCombat?.Invoke(state, isMain);
        else if (state == SystemConnectionState.WaitReconnect) onReconnect?.Invoke();
        else if (state == SystemConnectionState.Disconnected) onDisconnected?.Invoke();
    }
}
