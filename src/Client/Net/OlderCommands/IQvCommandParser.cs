namespace Halden.Net.OlderCommands;

public interface IQvCommandParser
{
    IQvCommand ParseFromMessage(QvMessage message);
    QvMessage ConvertToMessage(IQvCommand command);
}

public interface IQvMessageSender
{
    void Send(QvMessage message);
}

public static class QvCommandParseHelper
{
    /// <summary>The commands whose arguments a parser takes as they come.</summary>
    public static readonly IReadOnlyList<string> ignoreValidationFormatCommands = ["xclient.sync.end"];
}
