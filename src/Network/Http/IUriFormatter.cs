namespace Quillfen.Network.Http;

/// <summary>Makes whole addresses of the paths and names that callers write.</summary>
public interface IUriFormatter
{
    /// <summary>None until the player is signed in; until then only whole addresses work, and nothing is signed.</summary>
    MarloHttpEnvironment? Environment { get; set; }

    Uri FormatUri(string uriString);
}
