/*
 * Keeps the list of file versions that the backend serves at /s/revision. Update starts Load, or
 * returns the load still pending; Load reads the whole answer before it replaces the table that
 * TryGetRevision looks into. Until a first update has succeeded the table is empty and both
 * revision numbers are 0.
 */
using System.Globalization;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

/// <inheritdoc cref="IRevisionController"/>
public sealed class MarloRevisionController(IRequestResponseManager httpManager, IUriFormatter uriFormatter) : IRevisionController
{
    Dictionary<string, RevisionInfo> revisions = [];
    MarloTask? updateTask;

    public int GlobalRevision { get; private set; }
    public int ReloadRevision { get; private set; }
    public event Action? ReloadRevisionChanged;

    public bool TryGetRevision(string resourceName, out RevisionInfo revision) => revisions.TryGetValue(resourceName, out revision);

    public MarloTask Update()
    {
        if (updateTask is not { Status: MarloTaskStatus.Pending }) updateTask = Load();
        return updateTask;
    }

    async MarloTask Load()
    {
        var response = await httpManager.RegisterRequest(new(HttpMethod.Get, uriFormatter.FormatUri("/s/revision")));
        string[] lines = (response.Body?.AsText() ?? "").Split('\n', StringSplitOptions.TrimEntries);
        // The first line is the global revision, the second the reload revision. A missing body
        // gives one empty line, which int.Parse refuses, so the task fails before any state has
        // changed.
        int global = int.Parse(lines[0], CultureInfo.InvariantCulture), reload = int.Parse(lines[1], CultureInfo.InvariantCulture);
        // A malformed line or a path listed twice throws here, and the former table stays.
        revisions = lines.Skip(2).Where(line => line.Length > 0).Select(Parse).ToDictionary(revision => revision.Path);
        GlobalRevision = global;
        if (ReloadRevision == reload) return;
        ReloadRevision = reload;
        // Raised last, so that handlers see the new table and numbers.
        ReloadRevisionChanged?.Invoke();
    }

    /// <summary>
    /// "/s/a.png 12 3456" gives version 12 and size 3456; further fields are ignored.
    /// </summary>
    static RevisionInfo Parse(string line) =>
        line.Split(' ') is [var path, var version, var size, ..]
        && int.TryParse(version, CultureInfo.InvariantCulture, out int number)
        && long.TryParse(size, CultureInfo.InvariantCulture, out long bytes)
            ? new(path, number, bytes)
            : throw new InvalidOperationException($"Cannot parse revision line '{line}'");
}
