/*
 * Speaks the game's protocol over a single WebSocket, without the loop of the real client. Open
 * connects, greets the server and returns when the channel to the wanted back exists. From then on
 * Send writes commands, while the pump hands received bytes to Receive, and the connections made
 * in Greet turn them into messages for Note. Note completes the entry in news on which Ask or Hear
 * waits.
 */
using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Reflection;
using Halden.Net;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Network.Sockets;
using Quillfen.Network.SystemMessages;
using Quillfen.Stratum.Data;

namespace Bench.Load;

/// <summary>A connection with one back and without frames, so that a round trip holds no time of the client's.</summary>
sealed class LoadConnection : IDataConnection, IDisposable
{
    /// <summary>
    /// A key in news, beside transaction numbers and command names, so it must equal none of them.
    /// </summary>
    const string opened = "opened";
    static readonly DataParser parser = new();

    readonly ClientWebSocket socket = new() { Options = { Proxy = null } };
    readonly ConcurrentDictionary<string, TaskCompletionSource<QvMessage>> news = [];
    /// <summary>
    /// Commands going out and bytes coming in pass through the same connections from different
    /// threads; the gate makes them take turns.
    /// </summary>
    readonly Lock gate = new();
    readonly MessagePump pump;
    /// <summary>
    /// Set by the answer to the greeting. Open waits for that, so no caller gets the connection
    /// earlier.
    /// </summary>
    WMessageConnection back = null!;
    uint transactions;

    LoadConnection() => pump = new(socket, 4096, int.MaxValue, Receive, _ => { });

    public event Action<byte[]>? OnDataReceived;

    /// <summary>Ends with the socket.</summary>
    public Task Life { get; private set; } = Task.CompletedTask;

    /// <summary>It reads nothing until this has ended.</summary>
    public Task Deafness { get; set; } = Task.CompletedTask;

    public static async Task<LoadConnection> Open(Uri server, string backId, string authorization)
    {
        var connection = new LoadConnection();
        await connection.socket.ConnectAsync(new($"ws://{server.Authority}/"), default);
        // The greeting subscribes its handlers before the pump starts to read, so the answer
        // cannot come too early.
        connection.Greet(backId, authorization);
        connection.Life = connection.pump.Run(default);
        await connection.News(opened).Task;
        return connection;
    }

    /// <summary>Ends with the commit or the rollback.</summary>
    public async Task Ask(IData command)
    {
        // The first number is 1, which leaves 0 for commands sent without a transaction.
        uint transaction = Interlocked.Increment(ref transactions);
        var ending = News($"{transaction}");
        Send(command, transaction);
        await ending.Task;
        // Otherwise news would grow by an entry with every command.
        news.TryRemove($"{transaction}", out _);
    }

    /// <summary>The first push of its kind.</summary>
    public async Task<T> Hear<T>() => parser.Parse<T>((await News(NameOf(typeof(T))).Task).args!)!;

    public void Send(IData command, uint transaction = 0)
    {
        var message = new QvMessage { cmd_id = NameOf(command.GetType()), transaction_id = transaction, args = parser.SerializeNested(command) };
        lock (gate) back.Send(message);
    }

    public void Dispose() => socket.Dispose();

    void IDataConnection.Send(byte[] data) => pump.Send(data);

    void Greet(string backId, string authorization)
    {
        var packages = new PackageDataConnection(this) { PassOnlySystemMessages = false };
        var channels = new MessageConnectionFactory(packages, QvProtocol.CreateMapper(), new(), new(packages));
        var system = channels.CreateConnection(0);
        system.OnResponse += (_, answer) =>
        {
            back = channels.CreateConnection(((FrontBackIDMessage)answer).channelId);
            back.OnDataReceived += Note;
            News(opened).SetResult(new());
        };
        system.Send(new SynchronizeMessage());
        system.SendRequest(new FrontConnectMessage(backId, new AuthMessage(authorization, "bench", true, null)), 1);
    }

    Task Receive(byte[] message)
    {
        lock (gate) OnDataReceived?.Invoke(message);
        // The pump waits for this task before it reads on; the message in hand has been dealt with
        // already.
        return Deafness;
    }

    void Note(IWMessage message)
    {
        // The end of transaction 7 completes the entry "7", any other message the entry of its
        // command. A kind may come repeatedly, hence TrySetResult.
        foreach (var envelope in (message as QvMessageSequance)?.messages ?? [])
            News(envelope.cmd_id!.StartsWith("xclient.transaction") ? $"{envelope.transaction_id}" : envelope.cmd_id).TrySetResult(envelope);
    }

    /// <summary>
    /// Waiter or message, whoever comes first makes the entry, so an early push is not lost. Note
    /// runs inside the gate; without the option a waiter could go on in there and hold up the
    /// reading.
    /// </summary>
    TaskCompletionSource<QvMessage> News(string name) => news.GetOrAdd(name, _ => new(TaskCreationOptions.RunContinuationsAsynchronously));

    static string NameOf(Type command) => command.GetCustomAttribute<CommandDataAttribute>()!.Name;
}
