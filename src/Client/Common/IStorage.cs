namespace Halden.Common;

public interface IStorage
{
    /// <summary>Null when there is no such file.</summary>
    byte[]? readFile(string fileName);

    /// <summary>Null when there is no such file, which the log then tells.</summary>
    string? readText(string fileName);

    bool fileExists(string fileName);
}
