using System.Text;
using Quillfen.Stratum.Logging;

namespace Engine;

/// <summary>The folder that keeps this player's files. Only the player can read them, and each is written whole or not at all.</summary>
public sealed class PlayerFolder
{
    (string File, bool IsWritten)? lastFailure;

    /// <param name="folder">Another folder is another player.</param>
    /// <exception cref="BlockedFileException"/>
    public PlayerFolder(string folder)
    {
        Folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        MakeFolder(Folder);
    }

    public string Folder { get; }

    /// <summary>Where <see cref="Load"/> has kept damaged files, for whoever tells the player.</summary>
    public List<string> SetAside { get; } = [];

    /// <summary>Where a file is kept. Names can come from outside, so one that leads out of the folder is refused.</summary>
    /// <param name="name">As "log.txt" or "data/dict/towers.json".</param>
    public string PathOf(string name)
    {
        // Only the top of a disk ends in a separator.
        string start = Path.EndsInDirectorySeparator(Folder) ? Folder : Folder + Path.DirectorySeparatorChar;
        string path = Path.GetFullPath(Path.Combine(Folder, name));
        return path.StartsWith(start, StringComparison.Ordinal) ? path : throw new ArgumentException($"\"{name}\" leads out of the player's folder.");
    }

    /// <summary>Null when there is no such file.</summary>
    /// <exception cref="BlockedFileException"/>
    public byte[]? Read(string name)
    {
        string path = PathOf(name);
        if (!File.Exists(path)) return null;
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            lastFailure = (path, IsWritten: false);
            throw new BlockedFileException(path, isWritten: false, error);
        }
    }

    /// <inheritdoc cref="Read"/>
    public string? ReadText(string name) => Read(name) is { } content ? new StreamReader(new MemoryStream(content)).ReadToEnd() : null;

    /// <summary>
    /// What a file holds; null when there is none. One that is damaged or can't be read gets a new name and counts as
    /// missing, so the game starts all the same and does not overwrite it.
    /// </summary>
    /// <param name="parse">Fails for a text that makes no sense.</param>
    public T? Load<T>(string name, Func<string, T> parse) where T : class
    {
        try
        {
            return ReadText(name) is { } text ? parse(text) : null;
        }
        catch (Exception damage)
        {
            KeepDamaged(PathOf(name), damage.Message);
            return null;
        }
    }

    /// <exception cref="BlockedFileException">The disk is full, or does not let the file be written; the old one stays.</exception>
    public void WriteText(string name, string text) => Write(name, Encoding.UTF8.GetBytes(text));

    /// <inheritdoc cref="WriteText"/>
    public void Write(string name, ReadOnlySpan<byte> content)
    {
        string path = PathOf(name), unfinished = $"{path}.{Environment.ProcessId}.new";
        try
        {
            MakeFolder(Path.GetDirectoryName(path)!);
            using (var stream = new FileStream(unfinished, Options()))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            File.Move(unfinished, path, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            lastFailure = (path, IsWritten: true);
            throw error as BlockedFileException ?? new(path, isWritten: true, error);
        }
        finally
        {
            if (File.Exists(unfinished)) File.Delete(unfinished);
        }
    }

    /// <exception cref="BlockedFileException"/>
    public void Delete(string name)
    {
        string path = PathOf(name);
        try
        {
            if (File.Exists(path)) File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new BlockedFileException(path, isWritten: true, error);
        }
    }

    /// <summary>The last file that could not be read or written, if it still can't be; else null.</summary>
    public BlockedFileException? FindObstacle() => lastFailure is var (file, isWritten) ? FindObstacle(file, isWritten) : null;

    /// <summary>Tries whether a file can be read, or else whether there is room for it and it can be written; null when it can.</summary>
    public static BlockedFileException? FindObstacle(string path, bool isWritten)
    {
        const int room = 1 << 16;
        try
        {
            if (isWritten)
            {
                MakeFolder(Path.GetDirectoryName(path)!);
                string name = $"{path}.{Path.GetRandomFileName()}"; // Of its own: when a server ends, all its games try this at once.
                using var probe = new FileStream(name, FileMode.CreateNew, FileAccess.Write, FileShare.None, room, FileOptions.DeleteOnClose);
                probe.Write(new byte[room]);
                probe.Flush(flushToDisk: true);
            }
            var access = isWritten ? FileAccess.ReadWrite : FileAccess.Read;
            if (Path.Exists(path)) File.Open(path, FileMode.Open, access, FileShare.ReadWrite | FileShare.Delete).Dispose();
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error as BlockedFileException ?? new(path, isWritten, error);
        }
    }

    /// <summary>Where the system keeps a program's folder of that name.</summary>
    public static string UsualPlace(string name) =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), name);

    /// <summary>Makes a folder that only its user can enter, unless it is there.</summary>
    /// <exception cref="BlockedFileException"/>
    public static void MakeFolder(string path)
    {
        try
        {
            if (OperatingSystem.IsWindows()) Directory.CreateDirectory(path);
            else Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new BlockedFileException(path, isWritten: true, error);
        }
    }

    void KeepDamaged(string path, string damage)
    {
        try
        {
            SetAside.Add(DamagedFile.SetAside(path, damage));
        }
        catch (BlockedFileException error)
        {
            EngineConsole.LogError($"{path} is damaged ({damage}). {error.Message}");
        }
    }

    static FileStreamOptions Options()
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return options;
    }
}
