using System.Net;
using Halden.Ui.Widgets;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Pages;

/// <summary>Where "Write to us" leads while the game's settings name no address for letters.</summary>
sealed class SupportPage(Page page, ServerFolder folder)
{
    [Serves(SupportButton.PagePath)]
    HttpResponse Show(HttpRequest request) => page.Of(request, "page_support_title", $$"""
        <p>{page_support_nobody}</p>
        <p>{page_support_log} {{WebUtility.HtmlEncode(Path.Combine(folder.Path, "logs"))}}</p>
        """);
}
