namespace Server.Host;

/// <summary>
/// Marks the method that answers a command: the one whose class is the type of its parameter.
/// It may also take the <see cref="Client"/> that sent it, that client's <see cref="Session"/>,
/// or the <see cref="Halden.Net.QvMessage"/> that it came in.
/// When it returns, a command with a transaction is committed, unless it has called <see cref="Client.KeepTransactionOpen"/>;
/// when it throws, nothing of it remains and the command is rolled back.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AnswersAttribute : Attribute;
