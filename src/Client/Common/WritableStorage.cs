/*
 * Implements the game's file access with System.IO below the platform's persistent folder. PathOf
 * turns names into paths there, and only fileSize takes its path as it comes. Both reads look for
 * the file first and return null without it; writeText goes through writeFile and so shares its
 * folder creation and error handling.
 */
using System.Text;
using Engine;
using Halden.Statistics;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.Utils;

namespace Halden.Common;

public sealed class WritableStorage(IPlatformStuff platformStuff) : IWritableStorage, IDefaultBindGlobal
{
    /// <summary>
    /// Reading the property also creates the folder if it is missing.
    /// </summary>
    public string writablePath => Directory.CreateDirectory(platformStuff.PersistentPath).FullName;

    public byte[]? readFile(string fileName) => fileExists(fileName) ? File.ReadAllBytes(PathOf(fileName)) : null;

    public string? readText(string fileName)
    {
        if (fileExists(fileName)) return File.ReadAllText(PathOf(fileName));
        EngineConsole.LogError($"WritableStorage readFile. File {PathOf(fileName)} doesn't exist!");
        return null;
    }

    public bool fileExists(string fileName) => File.Exists(PathOf(fileName));
    public void createDirectory(string path) => Directory.CreateDirectory(PathOf(path));

    public bool writeFile(string fileName, byte[] data)
    {
        try
        {
            // WriteAllBytes doesn't create missing folders, so the file's folder has to be there
            // first.
            FileUtility.createDirectoryForFile(PathOf(fileName));
            File.WriteAllBytes(PathOf(fileName), data);
            return true;
        }
        catch (IOException error)
        {
            // Only an IOException turns into false; others, such as UnauthorizedAccessException,
            // reach the caller.
            EngineConsole.LogError($"{nameof(WritableStorage)} Local storage writing error: {error}");
            return false;
        }
    }

    public bool writeText(string fileName, string text) => writeFile(fileName, Encoding.UTF8.GetBytes(text));

    public void removeFile(string fileName)
    {
        // File.Delete ignores a missing file but throws for a missing folder; the check covers
        // both.
        if (fileExists(fileName)) File.Delete(PathOf(fileName));
    }

    /// <summary>
    /// Throws if the folder doesn't exist, unlike removeFileDirectory, which checks first.
    /// </summary>
    public void removeDirectory(string directoryPath) => Directory.Delete(PathOf(directoryPath), recursive: true);

    public void removeFileDirectory(string filePath)
    {
        string folder = Path.GetDirectoryName(PathOf(filePath))!;
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    public bool directoryExists(string path) => Directory.Exists(PathOf(path));
    public long fileSize(string filePath) => new FileInfo(filePath).Length;
    /// <summary>
    /// Counts files in subfolders too. The enumerated paths already contain the persistent folder,
    /// which is why fileSize doesn't call PathOf.
    /// </summary>
    public long directorySize(string directoryPath) => Directory.EnumerateFiles(PathOf(directoryPath), "*", SearchOption.AllDirectories).Sum(fileSize);
    /// <summary>
    /// The results begin with the folder's path, so they are not bare file names.
    /// </summary>
    public string[] getFiles(string path) => Directory.GetFiles(PathOf(path));
    public string[] getDirectories(string path) => Directory.GetDirectories(PathOf(path));

    string PathOf(string name) => FileUtility.combinePath(platformStuff.PersistentPath, name);
}
