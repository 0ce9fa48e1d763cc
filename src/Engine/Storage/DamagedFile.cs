using Quillfen.Stratum.Logging;

namespace Engine;

/// <summary>Keeps what can't be read under another name, since somebody may yet rescue it.</summary>
public static class DamagedFile
{
    /// <summary>A name under which nothing is kept yet.</summary>
    public static string NewName(string file) =>
        Path.ChangeExtension(file, $"damaged-{TimeProvider.System.GetUtcNow():yyyyMMdd-HHmmss-fff}{Path.GetExtension(file)}");

    /// <summary>Gives the file a new name, which it returns.</summary>
    /// <param name="damage">For the log.</param>
    /// <exception cref="BlockedFileException">The folder does not allow it.</exception>
    public static string SetAside(string file, string damage)
    {
        string kept = NewName(file);
        try
        {
            File.Move(file, kept);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new BlockedFileException(file, isWritten: true, error);
        }
        EngineConsole.LogError($"{file} is damaged and is kept as {kept}: {damage}");
        return kept;
    }
}
