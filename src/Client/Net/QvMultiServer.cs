using Engine;
using Quillfen.Network.Base;
using Quillfen.Network.Connection;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Network.Sockets;
using Quillfen.Network.Stack;
using Quillfen.Stratum.Json;
using Quillfen.Stratum.Logging;

namespace Halden.Net;

/// <summary>
/// One of the game's connections, to the main server or to that of a match, with all its backs.
/// Each attempt to connect begins anew, so nothing of a failed one stays behind.
/// </summary>
public sealed class QvMultiServer(IJsonParser jsonParser, IWebSocketFactory sockets, ITickProvider ticks, Loop loop)
{
    const uint maxPingsToTimeout = 5;
    const float readyTimeout = 10;

    readonly HashSet<string> backs = [], ready = [];
    QvConnectionSettings? settings;
    BrindleServerFacade? facade;
    CancellationTokenSource life = new();

    public event Action<string, QvMessage>? onReceive;
    public event Action<Exception>? onError;
    public event Action<SystemConnectionState>? OnStateChanged;
    public event Action<DateTimeOffset>? OnTimeReceived;

    public SystemConnectionState State => facade?.ConnectionState ?? SystemConnectionState.Disconnected;

    public WProtocolControllers? Controllers => facade?.Controllers;

    /// <summary>Somebody asked for the connection and nobody has ended it since.</summary>
    public bool IsWanted => settings != null;

    /// <summary>Ends with the next connect or disconnect.</summary>
    public CancellationToken Life => life.Token;

    /// <summary>Commands reach the main back now.</summary>
    public bool IsConnected => State == SystemConnectionState.Connected && IsReady;

    public bool Has(string? backId) => backId != null && backs.Contains(backId);

    bool IsReady => settings != null && backs.IsSubsetOf(ready);

    /// <summary>Connects and waits until every back takes commands. The result is the error, null when there is none.</summary>
    public async Task<string?> ConnectToFacade(QvConnectionSettings connectionSettings)
    {
        DisconnectFromBacks();
        settings = connectionSettings;
        var attempt = Build(connectionSettings);
        facade = attempt;
        try
        {
            foreach (string backId in connectionSettings.backIds) AddBack(backId, connectionSettings.Authorize(backId));
            foreach (var opening in attempt.Connect()) await opening;
            double end = loop.Clock.Unscaled + readyTimeout;
            await Wait.Until(() => IsReady || attempt.ConnectionState != SystemConnectionState.Connected || loop.Clock.Unscaled > end);
            if (attempt != facade || !IsConnected) throw new TimeoutException("The ready message not be received");
            return null;
        }
        catch (Exception error)
        {
            attempt.DisconnectAll();
            string text = Describe(error);
            EngineConsole.Log($"Failed to connect facade{text}");
            return text;
        }
    }

    /// <summary>Registers a back with the current attempt, which opens it when it connects.</summary>
    public void AddBack(string backId, AuthMessage authorization)
    {
        if (facade == null) throw new InvalidOperationException($"There is no connection for back {backId}");
        facade.RegisterNewBackConnectionData(backId, authorization);
        backs.Add(backId);
    }

    /// <summary>Leaves one back; the connection goes on with the others.</summary>
    public void RemoveBack(string backId)
    {
        backs.Remove(backId);
        ready.Remove(backId);
        facade?.UnregisterBackConnectionData(backId);
    }

    /// <summary>Resumes after a drop. What was sent meanwhile arrives then.</summary>
    public async Task<bool> Reconnect()
    {
        if (facade == null || !IsReady) throw new InvalidOperationException("Not in ready state for reconnect");
        try
        {
            await facade.Reconnect();
        }
        catch (SystemConnectionExceptions error)
        {
            EngineConsole.Log($"Failed to reconnect{Describe(error)}");
        }
        return IsConnected;
    }

    public void Send(QvMessage message)
    {
        if (facade == null || !ready.Contains(message.destBackId ?? ""))
            throw new InvalidOperationException($"Server isn't ready to send data: {message.cmd_id}");
        facade.SendMessage(message.destBackId!, message);
    }

    /// <summary>Leaves the socket for a new one, if there is one to leave.</summary>
    public void Pause()
    {
        if (State == SystemConnectionState.Connected) facade!.Pause();
    }

    /// <summary>Leaves each back, then the front.</summary>
    public void DisconnectFromBacks()
    {
        string[] backIds = [.. backs];
        var ended = life;
        backs.Clear();
        ready.Clear();
        settings = null;
        life = new();
        ended.Cancel();
        if (facade is not { } left) return;
        foreach (string backId in backIds.Where(left.IsConnected)) left.Disconnect(backId);
        left.DisconnectAll();
    }

    BrindleServerFacade Build(QvConnectionSettings connectionSettings)
    {
        var builder = new QvProtocolBuilder(jsonParser, sockets, ticks, loop.Time).SetSettings(new() { pingsToTimeout = maxPingsToTimeout });
        var built = new BrindleServerFacade(builder, connectionSettings.urls);
        built.OnBackMessageReceived += OnDataReceived;
        built.OnError += error => HandleError(built, error);
        built.OnStateChanged += change =>
        {
            if (built != facade) return;
            if (change.errorReason?.InnerExceptions is { } reasons)
                EngineConsole.Log($"The connection to back {connectionSettings.mainBackId} is {change.newState}{string.Concat(reasons.Select(Describe))}");
            if (change.newState == SystemConnectionState.Disconnected) ready.Clear();
            OnStateChanged?.Invoke(change.newState);
        };
        built.OnSystemMessageRecieved += message =>
        {
            if (message is FrontTimeMessage { time: var time }) OnTimeReceived?.Invoke(time);
        };
        return built;
    }

    void OnDataReceived(string backId, IWMessage message)
    {
        if (message is AckMessage) ready.Add(backId);
        else if (message is FrontDisconnectedMessage) { }
        else if (!ready.Contains(backId)) EngineConsole.LogError($"Message received, but back isn't ready: {backId}");
        else if (message is QvMessageSequance batch) foreach (var envelope in batch.messages) onReceive?.Invoke(backId, envelope);
        else if (message is QvMessage envelope) onReceive?.Invoke(backId, envelope);
    }

    /// <summary>Without one of its backs the connection is lost: nothing would ever answer there.</summary>
    void HandleError(BrindleServerFacade source, Exception error)
    {
        EngineConsole.LogError($"Received error: {error.Message}");
        onError?.Invoke(error);
        if (error is ClosedByServerException) source.DisconnectAll();
    }

    static string Describe(Exception? error)
    {
        string text = "";
        for (; error != null; error = error.InnerException) text += $":::{error.Message}";
        return text;
    }
}
