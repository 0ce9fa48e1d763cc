namespace Engine;

/// <summary>A file or folder that the game needs can't be read or written. The player can mend that, so he is told which it is.</summary>
public sealed class BlockedFileException(string file, bool isWritten, Exception cause)
    : IOException($"{file} cannot be {(isWritten ? "written" : "read")}: {cause.Message}", cause)
{
    public string File => file;

    /// <summary>Whether it was to be written, which a full disk refuses; else it was to be read.</summary>
    public bool IsWritten => isWritten;

    /// <summary>What it takes to mend it: no log needs a stack trace.</summary>
    public override string ToString() => Message;

    /// <summary>The one among an error and its causes: a container wraps what it meets.</summary>
    public static BlockedFileException? In(Exception? error) => error as BlockedFileException ?? (error == null ? null : In(error.InnerException));
}
