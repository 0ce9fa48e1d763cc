/*
 * Joins and cuts paths as plain text, and copies or deletes folders on disk. The text methods
 * don't look at the disk and mostly accept both separators, but join with "/". The folder methods
 * call themselves for each subfolder, and copyAndReplaceDirectory combines them into a full
 * replacement. An error in the middle leaves the work half done, as nothing is rolled back.
 */
using System.Security.Cryptography;

namespace Quillfen.Stratum.Utils;

/// <summary>Path texts with "/" between their parts, folders and digests.</summary>
public static class FileUtility
{
    public const char PathSeparator = '/', WindowsPathSeparator = '\\';
    public static readonly char[] Separators = [PathSeparator, WindowsPathSeparator];

    public static bool isSeparator(char c) => c is PathSeparator or WindowsPathSeparator;

    public static string combinePath(string? left, string? right)
    {
        // An empty side adds no separator, so the other side comes back unchanged.
        if (string.IsNullOrEmpty(left)) return right ?? "";
        if (string.IsNullOrEmpty(right)) return left;
        // Both "a" with "b" and "a/" with "b" give "a/b".
        return isSeparator(left[^1]) ? left + right : left + PathSeparator + right;
    }

    public static string appendToPath(string? sourcePath, string? pathToAppend) => combinePath(sourcePath, pathToAppend);
    /// <summary>
    /// Joins from left to right and passes over null or empty parts: "a", null, "b" give "a/b".
    /// </summary>
    public static string appendToPath(string? sourcePath, params string?[] pathsToAppend) => pathsToAppend.Aggregate(sourcePath ?? "", combinePath);

    /// <summary>Cuts at the last dot, even when it is in the name of a folder.</summary>
    public static string withoutExtension(string sourcePath) => sourcePath.LastIndexOf('.') is >= 0 and var dot ? sourcePath[..dot] : sourcePath;

    /// <summary>
    /// Without a separator LastIndexOfAny gives -1, so the cut starts at 0 and keeps the whole
    /// text.
    /// </summary>
    public static string onlyFileName(string sourcePath) => sourcePath[(sourcePath.LastIndexOfAny(Separators) + 1)..];
    /// <summary>
    /// "a/b.txt" gives "a"; Math.Max turns the -1 of a path without a separator into an empty
    /// result.
    /// </summary>
    public static string onlyFolderPath(string sourcePath) => sourcePath[..Math.Max(0, sourcePath.LastIndexOfAny(Separators))];
    public static bool doesFileNameHaveExtension(string fileName) => fileName.Contains('.');
    public static string ToUnixPath(string path) => path.Replace(WindowsPathSeparator, PathSeparator);
    public static bool isPathRelativeTo(string path, string basePath) => path.StartsWith(basePath, StringComparison.Ordinal);

    public static string pathRelativeTo(string path, string basePath)
    {
        if (basePath == "" || !isPathRelativeTo(path, basePath)) return path;
        // Skips the separator after the base if the base does not end with one: "a/b/c" relative
        // to "a/b" or to "a/b/" is "c".
        int start = isSeparator(basePath[^1]) ? basePath.Length : basePath.Length + 1;
        // Math.Min covers a path equal to its base, where the start would lie one past the end;
        // the result is then empty.
        return path[Math.Min(start, path.Length)..];
    }

    /// <summary>
    /// Makes missing parent folders too, and does nothing if the folder exists.
    /// </summary>
    public static void createDirectoryForFile(string fullPathToFile) => Directory.CreateDirectory(Path.GetDirectoryName(fullPathToFile)!);

    public static void deleteDirectoryRecursive(string targetDirectory)
    {
        foreach (string file in Directory.GetFiles(targetDirectory))
        {
            // Clears the read-only mark, which would make File.Delete fail on Windows.
            File.SetAttributes(file, FileAttributes.Normal);
            File.Delete(file);
        }
        foreach (string folder in Directory.GetDirectories(targetDirectory)) deleteDirectoryRecursive(folder);
        // This form of Delete takes only an empty folder, so it has to come after the files and
        // subfolders.
        Directory.Delete(targetDirectory);
    }

    /// <summary>
    /// The pattern selects files only: each subfolder is visited and created in the target, even if
    /// nothing in it matches. Without replaceExists, a file that exists already makes File.Copy
    /// throw.
    /// </summary>
    public static void CopyFiles(string sourcePath, string targetPath, string searchPattern, bool replaceExists)
    {
        Directory.CreateDirectory(targetPath);
        foreach (string file in Directory.GetFiles(sourcePath, searchPattern))
            File.Copy(file, Path.Combine(targetPath, Path.GetFileName(file)), replaceExists);
        foreach (string folder in Directory.GetDirectories(sourcePath))
            CopyFiles(folder, Path.Combine(targetPath, Path.GetFileName(folder)), searchPattern, replaceExists);
    }

    public static void copyAndReplaceDirectory(string sourcePath, string targetPath)
    {
        // Comes first, so that a missing source does not cost the caller the existing target.
        if (!Directory.Exists(sourcePath)) return;
        if (Directory.Exists(targetPath)) deleteDirectoryRecursive(targetPath);
        // A file with the name of the target would keep the folder from being created.
        if (File.Exists(targetPath)) File.Delete(targetPath);
        // The target is gone by now, so the copy needs no permission to replace files.
        CopyFiles(sourcePath, targetPath, "*", false);
    }

    /// <summary>
    /// Gives 32 lowercase hexadecimal digits, or an empty text for null or empty input, which is
    /// not hashed.
    /// </summary>
    public static string GetMD5HashSum(byte[]? bytes) => bytes is { Length: > 0 } ? Convert.ToHexStringLower(MD5.HashData(bytes)) : "";
}
