using Halden.SignIn;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Pages;

/// <summary>What the consent dialog asks the player to read.</summary>
sealed class LegalPages
{
    [Serves(GDPRService.PolicyPath)]
    HttpResponse Policy(HttpRequest request) => Page.Of(request, "Privacy policy", """
        <p>This server keeps your game: its progress, your nickname and what you write to others.</p>
        <p>It also keeps the game's error reports and measures of how well it runs, with the kind of your system and screen.</p>
        <p>It asks for no name, address or card, and it passes nothing on.</p>
        """);

    [Serves(GDPRService.AgreementPath)]
    HttpResponse Agreement(HttpRequest request) => Page.Of(request, "User agreement", """
        <p>This is a practice server. No money is taken, and nothing that you own in the game is worth any.</p>
        <p>Whoever has the key of your practice account can play your game. A lost key cannot be replaced.</p>
        <p>Be kind to the other players.</p>
        """);
}
