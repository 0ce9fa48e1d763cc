using System.Reflection;
using Quillfen.Stratum.Data;

namespace Halden.Net;

/// <summary>The server says that something went wrong.</summary>
[CommandData("xclient.error")]
public sealed class OnErrorMessageCommand : IData
{
    [DataName("error_msg")] public string? message;
    [DataName("cmd_id")] public string? command;
    [DataName("error_code")] public int error_code;
    [DataName("type")] public string? type;
    [DataName("fatal")] public bool fatal;
    [DataName("local_key")] public string? local_key;
    /// <summary>The transaction that failed; 0 for none.</summary>
    [DataName("transaction_id")] public uint transactionId;

    /// <summary>A command that the server could not even read is named in the message.</summary>
    public bool Refuses(Type request) => (command ?? message) == request.GetCustomAttribute<CommandDataAttribute>()?.Name;
}
