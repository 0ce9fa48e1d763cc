using Quillfen.Stratum.Logging;

namespace Engine;

/// <summary>Keeps what can't be read under another name, since somebody may yet rescue it.</summary>
public static class DamagedFile
{
    /// <summary>Gives the file a new name, which it returns.</summary>
    /// <param name="damage">For the log.</param>
    /// <param name="note">A file into which the new name is written before anything is moved.</param>
    /// <param name="companions">Endings of files that belong to it, as "-wal" for the journal of a database.</param>
    /// <exception cref="BlockedFileException">The folder does not allow it.</exception>
    public static string SetAside(string file, string damage, string? note = null, params string[] companions)
    {
        string time = $"{TimeProvider.System.GetUtcNow():yyyyMMdd-HHmmss-fff}";
        string kept = Path.ChangeExtension(file, $"damaged-{time}{Path.GetExtension(file)}");
        try
        {
            if (note != null) File.WriteAllText(note, kept);
            foreach (string ending in companions.Append(""))
                if (File.Exists(file + ending)) File.Move(file + ending, kept + ending);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new BlockedFileException(file, isWritten: true, error);
        }
        EngineConsole.LogError($"{file} is damaged and is kept as {kept}: {damage}");
        return kept;
    }
}
