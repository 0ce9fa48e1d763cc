/*
 * Maps command names to feature methods and gives each incoming message a commit, a rollback or an
 * ending left open. Receive first settles repeated and still open transactions, then has Handle
 * check the command, read its arguments and invoke the method inside a turn. An exception from
 * that turn leads to Refuse, which reports the error and rolls back in a further turn. Add has to
 * register a command before it arrives, or it is refused as unknown.
 */
using System.Reflection;
using Engine;
using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Server.Host;

/// <summary>Takes each command to the method that answers it, in a turn of its own.</summary>
public sealed class CommandRouter(DataParser parser, Turns turns, DeveloperMode developerMode, Action<Exception> failed)
{
    readonly Dictionary<string, Answer> answers = [];
    readonly DataParser strictParser = parser.Strict();

    /// <summary>
    /// The method needs exactly one IData parameter, or Single throws; a second method for the same
    /// command name makes the dictionary throw.
    /// </summary>
    public void Add(object feature, MethodInfo method)
    {
        var command = method.GetParameters().Select(parameter => parameter.ParameterType).Single(typeof(IData).IsAssignableFrom);
        var data = command.GetCustomAttribute<CommandDataAttribute>() ?? throw new ArgumentException($"{command} is not a command.");
        answers.Add(data.Name, new(feature, method, command, IsForMatch: data.Back == BackEnum.Lobby));
    }

    public void Receive(Client client, QvMessage message)
    {
        // A transaction that has already ended gets its old ending again and its method does not
        // run twice. Id 0 is never remembered, so such messages always pass.
        if (client.EndingOf(message.transaction_id) is { } known)
        {
            turns.Run(() => client.End(message, known));
            return;
        }
        if (client.Open?.Command is { } open && open.cmd_id == message.cmd_id)
        {
            // With transaction 7 open, a second 7 of the same command is ignored, while an 8 rolls
            // 7 back and is then handled.
            if (message.transaction_id != 0 && message.transaction_id == open.transaction_id) return;
            turns.Run(() => client.End(open, isCommitted: false));
        }
        // KeepTransactionOpen reads this while the method runs, and throws without it.
        client.Answering = message;
        try
        {
            turns.Run(() =>
            {
                Handle(client, message);
                // A method that called KeepTransactionOpen has made this message the open one, so
                // its commit is left for later.
                if (client.Open?.Command != message) client.End(message, isCommitted: true);
            });
        }
        catch (Exception error)
        {
            if (error is not Refusal) failed(error);
            turns.Run(() => Refuse(client, message, error as Refusal ?? new("The server failed."), isLost: error is BlockedFileException));
        }
        client.Answering = null;
    }

    void Handle(Client client, QvMessage message)
    {
        var answer = answers.GetValueOrDefault(message.cmd_id ?? "")
            ?? throw new Refusal($"Unknown command '{message.cmd_id}'");
        // A connection that was opened with a seat's key may send battle commands only.
        if (client.IsInMatch && !answer.IsForMatch) throw new Refusal($"'{message.cmd_id}' does not belong to this connection");
        if (answer.Method.IsDefined(typeof(DeveloperOnlyAttribute))) developerMode.Demand($"'{message.cmd_id}'");
        object command = Read(message, answer.Command);
        // Arguments are matched by type, so their order is free. A parameter of a particular
        // session type refuses clients whose session is of another.
        object[] arguments = [.. answer.Method.GetParameters().Select(parameter => Argument(parameter.ParameterType))];
        // Without this flag a Refusal would arrive wrapped, and Receive would report it as a
        // server failure.
        answer.Method.Invoke(answer.Feature, BindingFlags.DoNotWrapExceptions, null, arguments, null);

        object Argument(Type type) =>
            type == answer.Command ? command
            : type == typeof(Client) ? client
            : type == typeof(QvMessage) ? message
            : type.IsInstanceOfType(client.Session) ? client.Session
            : throw new Refusal($"'{message.cmd_id}' does not belong to this connection");
    }

    /// <summary>A member that is null counts as left out; one that can't be read costs the whole command.</summary>
    object Read(QvMessage message, Type command)
    {
        if ((message.args ?? new JObject()) is not JObject args) throw new Refusal($"'{message.cmd_id}' has no arguments");
        Client.RemoveNulls(args);
        try
        {
            return strictParser.Parse(args, command)!;
        }
        catch (Exception error)
        {
            throw new Refusal($"The arguments of '{message.cmd_id}' can't be read: {error.GetBaseException().Message}");
        }
    }

    /// <param name="isLost">
    /// Whether the command could not be saved. Then the client has to begin anew. An error with a transaction id would
    /// not make it do so, so this one has none.
    /// </param>
    void Refuse(Client client, QvMessage message, Refusal reason, bool isLost)
    {
        // Runs first, so what it sends reaches the client ahead of the error.
        reason.Correction?.Invoke(client);
        var error = new OnErrorMessageCommand
        {
            message = reason.Message,
            local_key = reason.TextKey,
            command = message.cmd_id,
            type = "refused",
            fatal = isLost,
        };
        var args = parser.SerializeToJObject(error);
        client.Send(new QvMessage { cmd_id = "xclient.error", transaction_id = isLost ? 0 : message.transaction_id, args = args });
        // Also clears a transaction that the method kept open before it threw.
        client.End(message, isCommitted: false);
    }

    sealed record Answer(object Feature, MethodInfo Method, Type Command, bool IsForMatch);
}
