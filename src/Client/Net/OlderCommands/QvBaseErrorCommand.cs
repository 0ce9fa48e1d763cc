namespace Halden.Net.OlderCommands;

/// <summary>The body of "xserver.FAIL", and the arguments of the error that is made of it. Its fields are its JSON.</summary>
public sealed class QvBaseErrorCommand() : QvBaseCommand(BASE_COMMAND_NAME)
{
    public const string BASE_COMMAND_NAME = "xclient.error";

    public string? error_msg;
    public int? error_code;
    public string? type;
    public bool fatal;
    public string? name;
    public string? local_key;
}
