using Halden.Developer;
using Quillfen.Network.Http;
using Server.Host;
using Server.Pages;

namespace Server.Developer;

/// <summary>Where the console's "Test url" leads: it shows that the browser gets through to the static host, and how.</summary>
sealed class TestPage(DeveloperMode developerMode, Page page)
{
    [Serves(DeveloperTools.TestPagePath)]
    HttpResponse Show(HttpRequest request)
    {
        developerMode.Demand("The test page");
        bool isSecure = request.Uri.Scheme == Uri.UriSchemeHttps;
        return page.Of(request, "console_test_page", isSecure ? "<p>{console_test_secure}</p>" : "<p>{console_test_plain}</p>");
    }
}
