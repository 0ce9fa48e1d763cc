/*
 * Wraps another formatter and puts a file's version into its path. The inner formatter runs first,
 * because revisions are looked up by the absolute path of the finished address. With version 12,
 * /s/a.png becomes /s/a-ver12.png; a path without a known revision passes unchanged.
 */
namespace Quillfen.Network.Http;

/// <summary>Addresses files by their versions, so that no cache hands out an old one.</summary>
public sealed class RevisionUriFormatter(IUriFormatter uriFormatter, IRevisionController revisionController) : IUriFormatter
{
    public MarloHttpEnvironment? Environment
    {
        get => uriFormatter.Environment;
        set => uriFormatter.Environment = value;
    }

    public Uri FormatUri(string uriString)
    {
        var uri = uriFormatter.FormatUri(uriString);
        if (!revisionController.TryGetRevision(uri.AbsolutePath, out var revision)) return uri;
        return new UriBuilder(uri) { Path = InsertVersion(uri.AbsolutePath, revision.Version) }.Uri;
    }

    static string InsertVersion(string path, int version)
    {
        string extension = Path.GetExtension(path);
        // A listed file must have an extension, as the version goes before it.
        if (extension.Length == 0) throw new ArgumentException($"'{path}' has no extension");
        return path.Replace(extension, $"-ver{version}{extension}");
    }
}
