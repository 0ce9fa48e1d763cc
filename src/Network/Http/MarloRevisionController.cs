using System.Globalization;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

public readonly record struct RevisionInfo(string Path, int Version, long Size);

/// <summary>The versions of the static host's files.</summary>
public sealed class MarloRevisionController(IRequestResponseManager httpManager, MarloUriFormatter uriFormatter)
{
    Dictionary<string, RevisionInfo> revisions = [];
    MarloTask? updateTask;

    public int GlobalRevision { get; private set; }
    public int ReloadRevision { get; private set; }
    public event Action? ReloadRevisionChanged;

    public bool TryGetRevision(string resourceName, out RevisionInfo revision) => revisions.TryGetValue(resourceName, out revision);

    /// <summary>All who ask during an update share it.</summary>
    public MarloTask Update() => updateTask is { Status: MarloTaskStatus.Pending } ? updateTask : updateTask = Load();

    async MarloTask Load()
    {
        var response = await httpManager.RegisterRequest(new(HttpMethod.Get, uriFormatter.FormatUri("/s/revision")));
        string[] lines = (response.Body?.AsText() ?? "").Split('\n', StringSplitOptions.TrimEntries);
        int global = int.Parse(lines[0], CultureInfo.InvariantCulture), reload = int.Parse(lines[1], CultureInfo.InvariantCulture);
        revisions = lines.Skip(2).Where(line => line.Length > 0).Select(Parse).ToDictionary(revision => revision.Path);
        GlobalRevision = global;
        if (ReloadRevision == reload) return;
        ReloadRevision = reload;
        ReloadRevisionChanged?.Invoke();
    }

    static RevisionInfo Parse(string line) =>
        line.Split(' ') is [var path, var version, var size, ..]
        && int.TryParse(version, CultureInfo.InvariantCulture, out int number)
        && long.TryParse(size, CultureInfo.InvariantCulture, out long bytes)
            ? new(path, number, bytes)
            : throw new InvalidOperationException($"Cannot parse revision line '{line}'");
}

/// <summary>Addresses files by their versions, so that no cache hands out an old one.</summary>
public sealed class RevisionUriFormatter(MarloUriFormatter uriFormatter, MarloRevisionController revisionController)
{
    public Uri FormatUri(string uriString)
    {
        var uri = uriFormatter.FormatUri(uriString);
        if (!revisionController.TryGetRevision(uri.AbsolutePath, out var revision)) return uri;
        string extension = Path.GetExtension(uri.AbsolutePath);
        if (extension.Length == 0) throw new ArgumentException($"'{uri.AbsolutePath}' has no extension");
        return new UriBuilder(uri) { Path = uri.AbsolutePath.Replace(extension, $"-ver{revision.Version}{extension}") }.Uri;
    }
}
