using System.IO.Compression;
using Engine;
using Halden.Common;
using Halden.Statistics;
using Quillfen.Network.Http;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Data.Sync;

/// <summary>
/// Keeps the player's copy of the game's data files: brings what has changed on the host, and what is missing here.
/// </summary>
public sealed class StaticFileController : BaseHTTPController, IDefaultBindGlobal
{
    const string root = "data", syncFileName = "file_sync.txt", revisionsPath = "s/revisions.txt";
    const int tries = 3;
    const long largestArchive = 256 << 20;

    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly PlayerFolder folder = null!;
    [ZInject] readonly StatisticController statisticController = null!;

    /// <param name="address">The static host that the sign-in named. A folder on it has to end in "/".</param>
    public async Task LoadFrom(string address, CancellationToken token)
    {
        statisticController.SendApplicationWatch(StatEventTypeEnum.dict_sync_started);
        await Sync(address, token);
        statisticController.SendApplicationWatch(StatEventTypeEnum.dict_sync_success);
    }

    /// <summary>The text of a file as it lies here, whatever the host has.</summary>
    public Task<string> GetLocalFile(string tag, string file, CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        try
        {
            return Task.FromResult(File.ReadAllText(GetPath(tag, file)));
        }
        catch (Exception)
        {
            EngineConsole.LogError("Failed to read file: " + GetPath(tag, file));
            throw;
        }
    }

    /// <summary>A file that can't be parsed is downloaded again at the next start.</summary>
    public async Task<T> ParseLocalFile<T>(string tag, string file, Func<string, T> parse, CancellationToken token)
    {
        string text = await GetLocalFile(tag, file, token);
        try
        {
            return parse(text);
        }
        catch (Exception)
        {
            EngineConsole.LogError($"The data file {GetPath(tag, file)} is damaged");
            ForgetFiles();
            throw;
        }
    }

    /// <summary>The next sync brings all files anew. Otherwise files that can't be used would stop every start.</summary>
    public void ForgetFiles() => folder.Delete($"{root}/{syncFileName}");

    /// <summary>An index that can't be read counts as empty: then everything is downloaded again.</summary>
    public SyncFilesData GetSyncData(string fileName)
    {
        try
        {
            return folder.ReadText($"{root}/{fileName}") is { } text ? dataParser.Parse<SyncFilesData>(text) ?? new() : new();
        }
        catch (Exception failure)
        {
            EngineConsole.LogError($"Failed to open/parse file: {GetPath(fileName)}\n{failure}");
            return new();
        }
    }

    public bool IsUpdateRequired(RevisionContent revision, SyncFilesData sync) =>
        sync.checkList.Find(entry => entry.sourceName == revision.FileName)?.zipSum != revision.FileHash;

    /// <summary>False for an archive that is damaged or too large, or whose names lead elsewhere.</summary>
    public bool DecompressFile(string zipPath, string decompressPath)
    {
        try
        {
            using var zip = ZipFile.OpenRead(zipPath);
            var names = zip.Entries.SelectMany(entry => entry.FullName.TrimEnd('/').Split('/'));
            if (!names.All(RevisionContent.IsPlainName) || zip.Entries.Sum(entry => entry.Length) > largestArchive) return false;
            zip.ExtractToDirectory(decompressPath, overwriteFiles: true);
            return true;
        }
        catch (Exception failure) when (failure is InvalidDataException or IOException)
        {
            return false;
        }
    }

    public string GetPath() => folder.PathOf(root);
    public string GetPath(string fileName) => folder.PathOf($"{root}/{fileName}");
    public string GetPath(string tag, string fileName) => GetPath($"{tag}/{fileName}");

    async Task Sync(string address, CancellationToken token)
    {
        var host = new Uri($"{(ServiceAddress.IsPlain(address) ? "http" : "https")}://{address}");
        var catalog = await GetCatalog(new(host, revisionsPath), token);
        var sync = GetSyncData(syncFileName);
        sync.checkList.RemoveAll(entry => !IsHere(entry) || !catalog.Exists(revision => revision.FileName == entry.sourceName));

        var required = catalog.FindAll(revision => IsUpdateRequired(revision, sync));
        byte[][] contents = await Task.WhenAll(required.Select(revision => Download(new(host, revision.FileName), revision, token)));
        var stored = new Dictionary<RevisionContent, SyncSourceData>();
        // Archives come last: where one holds a file that a line names too, the archive's counts.
        foreach (var (revision, content) in required.Zip(contents).OrderBy(download => IsArchive(download.First)))
        {
            stored[revision] = Store(revision, content);
            EngineConsole.Log($"Downloaded {revision.FileName} ({content.Length} bytes)");
        }
        foreach (var revision in required)
        {
            sync.checkList.RemoveAll(entry => entry.sourceName == revision.FileName);
            sync.checkList.Add(stored[revision]);
        }
        WriteIndex(sync);
        EngineConsole.Log($"Static files are loaded (downloaded {required.Count}/{catalog.Count}) to\n{GetPath(syncFileName)}");
    }

    async Task<List<RevisionContent>> GetCatalog(Uri uri, CancellationToken token)
    {
        EngineConsole.Log("Downloading catalog at " + uri);
        for (int i = 0; i < tries; i++)
        {
            var (success, text) = await Get<string>(uri, token);
            if (!success) continue;
            EngineConsole.Log("Received catalog " + text);
            return [.. text!.Split('\n').Where(line => !string.IsNullOrWhiteSpace(line)).Select(line => new RevisionContent(line))];
        }
        ReportFailure();
        throw new IOException("Content download failed!");
    }

    async Task<byte[]> Download(Uri uri, RevisionContent revision, CancellationToken token)
    {
        for (int i = 0; i < tries; i++)
        {
            var (success, content) = await Get<byte[]>(uri, token);
            if (success) return content!;
        }
        throw new IOException("Failed to download " + revision.FileName);
    }

    /// <summary>Whether its files are as the last sync has left them. The index of a copied player folder still names those of the original.</summary>
    bool IsHere(SyncSourceData entry)
    {
        string here = GetPath() + Path.DirectorySeparatorChar;
        var lastSync = File.GetLastWriteTimeUtc(GetPath(syncFileName));
        return entry.fileNames.TrueForAll(file =>
            File.Exists(file) && File.GetLastWriteTimeUtc(file) <= lastSync && Path.GetFullPath(file).StartsWith(here, StringComparison.Ordinal));
    }

    static bool IsArchive(RevisionContent revision) => revision.FileName.Contains(".zip");

    SyncSourceData Store(RevisionContent revision, byte[] content)
    {
        string path = Write(revision, revision.LocalName, content);
        var files = IsArchive(revision) ? Unpack(revision, path) : [path];
        return new() { sourceName = revision.FileName, zipSum = revision.FileHash, tag = revision.FileTag, fileNames = files };
    }

    /// <summary>Puts the files at the top of an archive beside it, and returns their paths.</summary>
    List<string> Unpack(RevisionContent revision, string archive)
    {
        var temporary = new DirectoryInfo(archive + "_temp");
        if (temporary.Exists) temporary.Delete(recursive: true);
        temporary.Create();
        if (!DecompressFile(archive, temporary.FullName))
            throw new IOException($"Failed to decompress {archive} to {temporary.FullName}");

        List<string> paths = [];
        foreach (var file in temporary.GetFiles().OrderBy(file => file.Name, StringComparer.Ordinal))
            paths.Add(Write(revision, $"{revision.FileTag}/{file.Name}", File.ReadAllBytes(file.FullName)));
        temporary.Delete(recursive: true);
        return paths;
    }

    /// <summary>The file is replaced whole or not at all, so a full disk or a sudden end leaves the old one.</summary>
    /// <returns>Its path as the index keeps it.</returns>
    string Write(RevisionContent revision, string name, byte[] content)
    {
        try
        {
            folder.Write($"{root}/{name}", content);
            return GetPath(name).Replace('\\', '/');
        }
        catch (IOException failure)
        {
            ReportFailure();
            throw new IOException("Failed to download " + revision.FileName, failure);
        }
    }

    void ReportFailure() => statisticController.SendApplicationWatch(StatEventTypeEnum.dict_sync_failed);

    void WriteIndex(SyncFilesData sync)
    {
        try
        {
            folder.WriteText($"{root}/{syncFileName}", dataParser.Serialize(sync));
        }
        catch (IOException)
        {
            ReportFailure();
            EngineConsole.LogError("Failed to write to file: " + GetPath(syncFileName));
            throw;
        }
    }
}
