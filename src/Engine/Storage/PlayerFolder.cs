namespace Engine;

/// <summary>The folder that keeps this player's files. Only the player can read them, and each is written whole or not at all.</summary>
public sealed class PlayerFolder
{
    /// <param name="folder">Another folder is another player.</param>
    public PlayerFolder(string folder)
    {
        Folder = Path.GetFullPath(folder);
        MakeFolder(Folder);
    }

    public string Folder { get; }

    /// <summary>Whether the last file could not be written, most likely for want of room.</summary>
    public bool IsFull { get; private set; }

    /// <summary>Where a file is kept. Names can come from outside, so one that leads out of the folder is refused.</summary>
    /// <param name="name">As "log.txt" or "data/dict/towers.json".</param>
    public string PathOf(string name)
    {
        string path = Path.GetFullPath(Path.Combine(Folder, name));
        bool isInside = path.StartsWith(Folder + Path.DirectorySeparatorChar, StringComparison.Ordinal);
        return isInside ? path : throw new ArgumentException($"\"{name}\" leads out of the player's folder.");
    }

    /// <summary>Null when there is no such file.</summary>
    public byte[]? Read(string name) => File.Exists(PathOf(name)) ? File.ReadAllBytes(PathOf(name)) : null;

    /// <summary>Null when there is no such file.</summary>
    public string? ReadText(string name) => File.Exists(PathOf(name)) ? File.ReadAllText(PathOf(name)) : null;

    /// <exception cref="IOException">The disk is full, or does not let the file be written; the old one stays.</exception>
    public void WriteText(string name, string text) => Write(name, System.Text.Encoding.UTF8.GetBytes(text));

    /// <inheritdoc cref="WriteText"/>
    public void Write(string name, ReadOnlySpan<byte> content)
    {
        string path = PathOf(name), unfinished = $"{path}.{Environment.ProcessId}.new";
        IsFull = true;
        try
        {
            MakeFolder(Path.GetDirectoryName(path)!);
            using (var stream = new FileStream(unfinished, Options()))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            File.Move(unfinished, path, overwrite: true);
            IsFull = false;
        }
        catch (UnauthorizedAccessException refused)
        {
            throw new IOException(refused.Message, refused);
        }
        finally
        {
            File.Delete(unfinished);
        }
    }

    public void Delete(string name) => File.Delete(PathOf(name));

    /// <summary>Where the system keeps a program's folder of that name.</summary>
    public static string UsualPlace(string name) =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), name);

    /// <summary>Makes a folder that only its user can enter, unless it is there.</summary>
    public static void MakeFolder(string path)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(path);
        else Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    static FileStreamOptions Options()
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return options;
    }
}
