using Halden.Developer;
using Quillfen.Network.Http;
using Server.Host;
using Server.Pages;

namespace Server.Developer;

/// <summary>Where the console's "Test url" leads: it shows that the browser gets through to the static host, and how.</summary>
sealed class TestPage(DeveloperMode developerMode)
{
    [Serves(DeveloperTools.TestPagePath)]
    HttpResponse Show(HttpRequest request)
    {
        developerMode.Demand("The test page");
        string certificate = request.Uri.Scheme == Uri.UriSchemeHttps
            ? "It has accepted the host's certificate."
            : "The connection is plain HTTP, so there is no certificate to accept.";
        return Page.Of(request, "Test page", $"<p>Your browser reaches the static host.</p><p>{certificate}</p>");
    }
}
