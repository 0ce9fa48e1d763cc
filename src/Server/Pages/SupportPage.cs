using System.Net;
using Halden.Ui.Widgets;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Pages;

/// <summary>Where "Write to us" leads while the game's settings name no address for letters.</summary>
sealed class SupportPage(ServerFolder folder)
{
    [Serves(SupportButton.PagePath)]
    HttpResponse Show(HttpRequest request) => Page.Of(request, "Write to us", $"""
        <p>This copy of the game names no address for letters, so please turn to whoever gave it to you.</p>
        <p>Tell what happened and add the game's log. It is the newest file in {WebUtility.HtmlEncode(Path.Combine(folder.Path, "logs"))}.</p>
        """);
}
