namespace Halden.RemoteLog;

public class SkeinException(string message, Exception? inner = null) : Exception(message, inner);

/// <summary>The collector did not get the log or did not take it.</summary>
public sealed class SkeinSendException(string message, Exception? inner = null) : SkeinException(message, inner);

public sealed class LogTooLongException(string message) : SkeinException(message);
