namespace Engine;

/// <summary>A file or folder that the game needs can't be read or written. The player can mend that, so he is told which it is.</summary>
public sealed class BlockedFileException(string file, bool isWritten, Exception cause)
    : IOException($"{file} cannot be {(isWritten ? "written" : "read")}: {cause.Message}", cause)
{
    public string File => file;

    /// <summary>True when writing has failed, as on a full disk; false when reading has.</summary>
    public bool IsWritten => isWritten;

    /// <summary>True when nothing keeps the file from being read, but this version of the game can't use what it holds.</summary>
    public bool IsUnfit { get; init; }

    /// <summary>No stack trace, in the log either: the message says all that is needed to mend it.</summary>
    public override string ToString() => Message;

    /// <summary>Finds such an exception in an error or its causes: the container wraps those that a constructor throws.</summary>
    public static BlockedFileException? In(Exception? error) => error as BlockedFileException ?? (error == null ? null : In(error.InnerException));
}
