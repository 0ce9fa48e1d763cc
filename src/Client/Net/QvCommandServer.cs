using System.Reflection;
using Engine;
using Halden.Common;
using Halden.Services;
using Halden.SignIn;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Net;

/// <summary>
/// The door to the game's servers: sends commands, hands what arrives to whoever waits for it, else to its one handler.
/// A call whose answer never comes ends with its token: pass the token of the window or state that waits.
/// </summary>
public sealed class QvCommandServer : IQvCommandServer, IInitializable, IDisposable, IDefaultBindGlobal
{
    const string errorCommandId = "xclient.error", commit = "xclient.transaction_commit", rollback = "xclient.transaction_rollback";

    static readonly Lazy<Dictionary<string, Type>> allCommands = new(() => ByWireName(Helper.GetTypes<IData>()));

    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly QvServerFacade server = null!;
    [ZInject] readonly TimeController timeController = null!;

    readonly Dictionary<string, Type> commandToType = allCommands.Value;
    readonly Dictionary<BackEnum, string> nameToBackId = [];
    readonly Dictionary<string, Receiver> handlers = [];
    /// <summary>By the names of the replies; the oldest first.</summary>
    readonly Dictionary<string, List<Waiter>> waiting = [];
    readonly Dictionary<uint, Transaction> transactions = [];
    uint count;

    /// <summary>Receives the name of each message that nobody handles or waits for.</summary>
    public Action<string> Unhandled { get; set; } = name => EngineConsole.LogError($"Unhandled message: {name}");

    /// <summary>The commands among some classes. A wire name belongs to one of them only.</summary>
    public static Dictionary<string, Type> ByWireName(IEnumerable<Type> types)
    {
        var commands = new Dictionary<string, Type>();
        foreach (var type in types)
            if (NameOf(type) is { } name && !commands.TryAdd(name, type))
                throw new InvalidOperationException($"{commands[name]} and {type} are both called '{name}'");
        return commands;
    }

    public void Initialize()
    {
        server.onRecieve += OnReceivedMessageFromServer;
        server.onFrontTimeReceived += OnFrontTimeReceived;
    }

    public void Dispose()
    {
        server.onRecieve -= OnReceivedMessageFromServer;
        server.onFrontTimeReceived -= OnFrontTimeReceived;
        var pending = transactions.Values.ToArray();
        transactions.Clear();
        foreach (var transaction in pending) transaction.Source.TrySetCanceled();
    }

    // Backs

    public void FillBackNames(WyKinProjectData projectData)
    {
        foreach (var (name, back) in projectData.backends) AddBackName(name, back.id);
    }

    /// <summary>A match's back, which is named by the beginning of its id.</summary>
    public void AddBackName(string backId) => AddBackName(backId.Split('-')[0], backId);

    public bool TryGetBackId(BackEnum back, out string? backId) => nameToBackId.TryGetValue(back, out backId);

    // Sending

    /// <summary>False when the command could not be built; true says only that it was handed on.</summary>
    public Task<bool> SendCommandAndForget(IData command, CancellationToken token = default)
    {
        if (token.IsCancellationRequested) return Task.FromCanceled<bool>(token);
        if (Build(command) is not { } message) return Task.FromResult(false);
        server.Send(message);
        return Task.FromResult(true);
    }

    public Task<bool> SendCommandAndForget<T>(CancellationToken token = default) where T : IData, new() => SendCommandAndForget(new T(), token);

    /// <summary>True when the server commits the command, false when it rolls it back.</summary>
    public Task<bool> SendCommandWithTransaction(IData command, CancellationToken token)
    {
        if (token.IsCancellationRequested) return Task.FromCanceled<bool>(token);
        if (Build(command) is not { } message) return Task.FromResult(false);
        uint number = ++count;
        message.transaction_id = number;
        var source = new TaskCompletionSource<bool>();
        transactions.Add(number, new(command, source));
        token.Register(() =>
        {
            if (source.TrySetCanceled(token)) EngineConsole.Log($"Transaction {number} is canceled!");
        });
        server.Send(message);
        return source.Task;
    }

    public Task<bool> SendCommandWithTransaction<T>(CancellationToken token) where T : IData, new() => SendCommandWithTransaction(new T(), token);

    /// <summary>Sends, then waits for the next command of the reply's class; null when the command could not be built.</summary>
    public Task<TReply?> SendCommandAndWait<TReply>(IData command, CancellationToken token) where TReply : class, IData
    {
        if (token.IsCancellationRequested) return Task.FromCanceled<TReply?>(token);
        if (Build(command) is not { } message) return Task.FromResult<TReply?>(null);
        var reply = WaitCommand<TReply>(token, command);
        server.Send(message);
        return reply;
    }

    public Task<TReply?> SendCommandAndWait<T, TReply>(CancellationToken token) where T : IData, new() where TReply : class, IData =>
        SendCommandAndWait<TReply>(new T(), token);

    /// <summary>The next command of this class, whoever asked for it; null when its arguments can't be read.</summary>
    /// <param name="request">
    /// The command that it replies to. If the wait ends first, the late reply is dropped, and nobody else takes it for his own.
    /// </param>
    public Task<T?> WaitCommand<T>(CancellationToken token, IData? request = null) where T : class, IData
    {
        if (token.IsCancellationRequested) return Task.FromCanceled<T?>(token);
        var source = new TaskCompletionSource<T?>();
        string name = NameOf(typeof(T)) ?? throw new ArgumentException($"{typeof(T)} is not a command");
        var waiter = new Waiter(typeof(T), command => source.TrySetResult((T?)command)) { Request = request };
        waiting.TryAdd(name, []);
        waiting[name].Add(waiter);
        token.Register(() =>
        {
            waiter.HasGivenUp = true;
            source.TrySetCanceled(token);
        });
        return source.Task;
    }

    // Handlers

    /// <summary>One handler for each command; it gets null when the arguments can't be read.</summary>
    public void RegisterHandler<T>(Action<T> callback) where T : class, IData => Register(typeof(T), command => callback((T)command!));
    public void RegisterHandler<T>(Action callback) where T : class, IData => Register(typeof(T), _ => callback());
    public void UnregisterHandler<T>(Action<T> callback) where T : class, IData => Unregister(typeof(T));
    public void UnregisterHandler<T>(Action callback) where T : class, IData => Unregister(typeof(T));

    // Receiving

    /// <summary>Hands a command in as if it had come from the server.</summary>
    public void SimulateCommand(IData command)
    {
        if (DataOf(command.GetType()) is not { } data)
            EngineConsole.LogError("Failed to simulate command: No CommandDataAttribute attribute");
        else
            OnReceivedMessageFromServer(new() { cmd_id = data.Name, destBackId = $"{data.Back}", args = dataParser.SerializeToJObject(command) });
    }

    public void SimulateCommand<T>(string json) where T : IData => OnReceivedMessageFromServer(new() { cmd_id = NameOf(typeof(T)), args = JToken.Parse(json) });

    /// <summary>Whoever waits goes on inside this call, before the next command of the batch.</summary>
    public void OnReceivedMessageFromServer(QvMessage message)
    {
        if (message.srv_time != 0) timeController.SetTime(message.srv_time);
        if (message.cmd_id is commit or rollback)
        {
            EndTransaction(message);
            return;
        }
        try
        {
            string name = message.cmd_id ?? "";
            var receivers = FindReceivers(name);
            if (receivers.Length == 0) return;
            if (message.args == null)
            {
                EngineConsole.LogError($"Failed to parse command {name} of type {receivers[0].Command}: No root (args)");
                return;
            }
            object? command = Parse(message, receivers[0].Command);
            waiting.GetValueOrDefault(name)?.RemoveAll(receivers.Contains);
            if (command is OnErrorMessageCommand { transactionId: 0 } error) EndRequests(request => error.Refuses(request.GetType()), most: 1);
            foreach (var receiver in receivers) receiver.Call(command);
        }
        catch (Exception error)
        {
            EngineConsole.LogException(error);
        }
    }

    /// <summary>All who wait for the command, else its handler. Replies come in the order of their requests, so one may be for nobody.</summary>
    Receiver[] FindReceivers(string name)
    {
        var handler = handlers.GetValueOrDefault(name);
        var waiters = waiting.GetValueOrDefault(name, []);
        waiters.RemoveAll(waiter => waiter is { HasGivenUp: true, Request: null });
        if (waiters.Count > 0 && handler != null) EngineConsole.LogError($"Message '{name}' has already handler! Waiting is not allowed");
        if (handler != null) return [handler];
        if (waiters.Count > 0 && !waiters[0].HasGivenUp) return [.. waiters.Where(waiter => !waiter.HasGivenUp)];
        if (waiters.Count > 0)
        {
            EngineConsole.Log($"Nobody waits for {name} any more");
            waiters.RemoveAt(0);
        }
        else if (commandToType.ContainsKey(name)) Unhandled(name);
        else EngineConsole.LogError($"Unknown message: {name}");
        return [];
    }

    /// <summary>Marks requests to which no reply will come any more.</summary>
    void EndRequests(Func<IData, bool> areEnded, int most = int.MaxValue)
    {
        var ended = waiting.Values.SelectMany(waiters => waiters).Where(waiter => waiter.Request != null && areEnded(waiter.Request));
        foreach (var waiter in ended.Take(most)) waiter.Request = null;
    }

    object? Parse(QvMessage message, Type type)
    {
        if (message is { cmd_id: errorCommandId, args: JObject args }) args["transaction_id"] = message.transaction_id;
        return dataParser.ParseCommand(message.cmd_id!, message.args, type);
    }

    void EndTransaction(QvMessage message)
    {
        if (transactions.Remove(message.transaction_id, out var transaction))
        {
            EndRequests(request => request == transaction.Command);
            transaction.Source.TrySetResult(message.cmd_id == commit);
        }
        else EngineConsole.LogError($"Unknown transaction ({(message.cmd_id == commit ? "commit" : "rollback")}) {message.transaction_id}");
    }

    void OnFrontTimeReceived(double seconds) => timeController.SetTime((long)(seconds * 1000));

    /// <summary>Null, with the reason in the log, for a command that has no name or no back to go to.</summary>
    QvMessage? Build(IData command)
    {
        var data = DataOf(command.GetType());
        if (data == null) EngineConsole.LogError($"Failed to get command name for {command.GetType()}");
        else if (!TryGetBackId(data.Back, out string? backId)) EngineConsole.LogError($"Failed to get back id for {data.Back}");
        else return new() { destBackId = backId, cmd_id = data.Name, args = dataParser.SerializeToJObject(command) };
        return null;
    }

    /// <summary>A new connection to the back follows, which brings no replies to what the old one was asked.</summary>
    void AddBackName(string name, string backId)
    {
        if (!Enum.TryParse(name, ignoreCase: true, out BackEnum back))
        {
            EngineConsole.LogError($"Unable to map server {name} to backName");
            return;
        }
        nameToBackId[back] = backId;
        EndRequests(request => DataOf(request.GetType())!.Back == back);
    }

    void Register(Type type, Action<object?> handler)
    {
        if (NameOf(type) is not { } name) EngineConsole.LogError($"Failed to register command handler: Can't convert {type} to command");
        else if (!handlers.TryAdd(name, new(type, handler))) EngineConsole.LogError($"Failed to register command handler: Already handler for '{name}'");
    }

    void Unregister(Type type)
    {
        if (NameOf(type) is not { } name) EngineConsole.LogError($"Failed to unregister command handler: Can't convert {type} to command");
        else if (!handlers.Remove(name)) EngineConsole.LogWarning($"Failed to unregister command handler: No handler for for '{name}'");
    }

    static CommandDataAttribute? DataOf(Type type) => type.GetCustomAttribute<CommandDataAttribute>();
    static string? NameOf(Type type) => DataOf(type)?.Name;

    record Receiver(Type Command, Action<object?> Call);

    sealed record Waiter(Type Command, Action<object?> Call) : Receiver(Command, Call)
    {
        /// <summary>The command whose reply is awaited. Null when there is none, and when its reply will not come any more.</summary>
        public IData? Request { get; set; }
        public bool HasGivenUp { get; set; }
    }

    sealed record Transaction(IData Command, TaskCompletionSource<bool> Source);
}
