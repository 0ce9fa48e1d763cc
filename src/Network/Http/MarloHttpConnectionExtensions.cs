namespace Quillfen.Network.Http;

public static class MarloHttpConnectionExtensions
{
    public static bool IsStaticHostResource(this Uri uri) => IsStaticHostResource(uri.AbsolutePath);

    /// <summary>The list of revisions and the library's settings look like files, but come from the backend.</summary>
    public static bool IsStaticHostResource(string path)
    {
        if (path.StartsWith("/s/revision") || path.StartsWith("/s/kinlay.json")) return false;
        return path.StartsWith("/s/") || path.StartsWith("/m/") || path.EndsWith(".lng");
    }
}
