namespace Halden.Common;

/// <summary>Files below the game's own folder. Paths are relative to it, except where a full one is named.</summary>
public interface IWritableStorage : IStorage
{
    string writablePath { get; }
    void createDirectory(string path);

    /// <summary>False when the disk refuses, which the log then tells.</summary>
    bool writeFile(string fileName, byte[] data);
    bool writeText(string fileName, string text);

    void removeFile(string fileName);
    void removeDirectory(string directoryPath);

    /// <summary>Removes the folder in which the file lies, with all that is in it.</summary>
    void removeFileDirectory(string filePath);

    bool directoryExists(string path);

    /// <param name="filePath">A full path, as <see cref="getFiles"/> gives it.</param>
    long fileSize(string filePath);
    long directorySize(string directoryPath);

    string[] getFiles(string path);
    string[] getDirectories(string path);
}
