namespace Quillfen.Stratum.Utils;

/// <summary>Paths as texts with forward slashes.</summary>
public static class PathUtils
{
    public static string Normalize(string? path)
    {
        if (path.IsBlank()) return "";
        path = path.Replace('\\', '/');
        while (path.Contains("//")) path = path.Replace("//", "/");
        return path;
    }

    public static string MakeRelative(string root, string path)
    {
        if (!Path.IsPathRooted(root)) throw new ArgumentException($"root path is not absolute : '{root}'");
        path = Normalize(path);
        return Path.IsPathRooted(path) ? new Uri($"{Normalize(root)}/fake").MakeRelativeUri(new(path)).ToString() : path;
    }

    public static string MakeFull(string root, string path) => Path.Combine(Normalize(root), Normalize(path));

    public static string Combine(params string[]? chunks) => Normalize(Path.Combine(chunks ?? []));

    /// <summary>Everything after the last dot goes, even when that dot is in the name of a folder.</summary>
    public static string ReplaceExtension(string file, string? ext)
    {
        int dot = file.LastIndexOf('.');
        string name = dot < 0 ? file : file[..dot];
        ext = ext?.TrimStart('.');
        return ext.IsBlank() ? name : $"{name}.{ext}";
    }

    /// <summary>The folder itself if it exists, else the nearest one above it that does.</summary>
    public static string? GetExistingDirectoryName(string? path)
    {
        while (!string.IsNullOrEmpty(path) && !Directory.Exists(path)) path = Path.GetDirectoryName(path);
        return path;
    }
}
