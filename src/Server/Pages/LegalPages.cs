/*
 * Serves the policy and the agreement at the paths that GDPRService names, each as a fixed list of
 * text keys that Page fills in the browser's language.
 */
using Halden.SignIn;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Pages;

/// <summary>What the consent dialog asks the player to read.</summary>
sealed class LegalPages(Page page)
{
    [Serves(GDPRService.PolicyPath)]
    HttpResponse Policy(HttpRequest request) => page.Of(request, GDPRService.POLICY_KEY,
        "<p>{page_policy_game}</p><p>{page_policy_reports}</p><p>{page_policy_nothing_else}</p>");

    [Serves(GDPRService.AgreementPath)]
    HttpResponse Agreement(HttpRequest request) => page.Of(request, GDPRService.EULA_KEY,
        "<p>{page_agreement_money}</p><p>{page_agreement_key}</p><p>{page_agreement_kindness}</p>");
}
