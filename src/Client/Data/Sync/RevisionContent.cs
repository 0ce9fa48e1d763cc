namespace Halden.Data.Sync;

/// <summary>One line of the host's catalog: a file, its digest and the folder that it belongs to.</summary>
public sealed class RevisionContent
{
    /// <summary>Fails when a field is missing, or when the file would lie outside its folder.</summary>
    public RevisionContent(string line)
    {
        string[] fields = line.Split([' ', '\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
        if (fields.Length < 3) throw new FormatException("Invalid data: " + line);
        FileHash = fields[0];
        FileName = fields[1];
        FileTag = fields[2];
        string name = FileName[(FileName.LastIndexOf('/') + 1)..];
        if (!IsPlainName(name) || !IsPlainName(FileTag)) throw new FormatException("Invalid data: " + line);
        LocalName = $"{FileTag}/{name}";
    }

    public string FileHash { get; }
    /// <summary>Where the host has it.</summary>
    public string FileName { get; }
    public string FileTag { get; }
    /// <summary>Where it lies here, below the data folder.</summary>
    public string LocalName { get; }

    /// <summary>A name that can lead nowhere else: it decides where a file is written.</summary>
    public static bool IsPlainName(string name) => name is not ("" or "." or "..") && name.IndexOfAny(['/', '\\', ':', '\0']) < 0;
}
