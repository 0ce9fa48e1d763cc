/*
 * Serves the pages that turn a practice account's key into a sign-in answer for the game. A visit
 * to either authorize address shows the choices; a post there makes an account and shows its key,
 * or looks up a key and redirects with a grant. A token goes straight to the landing page, a code
 * by way of the proxy, and both pages send the answer on to the loopback address in its state.
 * Nothing is kept here between these requests, so the state has to survive each redirect.
 */
using System.Collections.Specialized;
using System.Text.RegularExpressions;
using System.Web;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Backend;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers.Apple;
using Quillfen.Kinlay.Providers.Google;
using Quillfen.Kinlay.Providers.Practice;
using Quillfen.Network.Http;
using Server.Accounts;
using Server.Host;
using static Quillfen.Kinlay.Common.KinlayConstants.ApiRequests;

namespace Server.Pages;

/// <summary>
/// The sign-in with a practice account in a browser or web view. The answer travels from the sign-in page over the proxy
/// or the landing page to the game's loopback port, and never anywhere else, whatever an address asks for.
/// </summary>
sealed partial class SignInPages(PracticeAccounts accounts, Page page)
{
    const string title = "practice_account_title";
    const string choices = """
        <p>{practice_account_about}</p>
        <form method="post"><button name="new" value="1">{practice_account_new}</button></form>
        <form method="post">
          <input name="key" placeholder="XXXXX-XXXXX-XXXXX-XXXXX" aria-label="{page_key}" autocomplete="off" required>
          <button>{practice_account_have_key}</button>
        </form>
        """;

    [Serves(GoogleDesktopGateway.AUTH_URI)]
    HttpResponse AuthorizeForToken(HttpRequest request) =>
        Authorize(request, LOGIN_SUCCESS_REDIRECT, "access_token", account => accounts.IssueToken(account, ProviderType.Google));

    [Serves(AppleOAuthGateway.AuthUri)]
    HttpResponse AuthorizeForCode(HttpRequest request) => Authorize(request, LOGIN_SUCCESS_PROXY_REDIRECT, "code", accounts.IssueCode);

    [Serves(LOGIN_SUCCESS_PROXY_REDIRECT)]
    HttpResponse Proxy(HttpRequest request)
    {
        // A post carries the answer in its form, other requests in the query. If its state names
        // no loopback address, it goes to the landing page, which finds none either and shows the
        // closing page.
        var answer = request.Method == HttpMethod.Post ? FormOf(request) : QueryOf(request);
        return Page.Redirect(request, $"{LoopbackIn(answer) ?? LOGIN_SUCCESS_REDIRECT}?{Write(answer)}");
    }

    /// <summary>A token is good for long, so it goes on in the fragment, which a browser sends to nobody.</summary>
    [Serves(LOGIN_SUCCESS_REDIRECT)]
    HttpResponse Land(HttpRequest request)
    {
        var answer = QueryOf(request);
        return LoopbackIn(answer) is { } game ? Page.Redirect(request, $"{game}#{Write(answer)}") : Finish(request);
    }

    [Serves(MarloConstants.ApiRequests.LOGIN_STANDALONE)]
    HttpResponse Finish(HttpRequest request) => page.Of(request, title, "<p>{page_return_to_game}</p>");

    HttpResponse Authorize(HttpRequest request, string nextPage, string grantName, Func<long, string> grant)
    {
        if (request.Method != HttpMethod.Post) return page.Of(request, title, choices);
        var form = FormOf(request);
        // The page with the new key posts only that key, so the next request passes this branch
        // and signs in below.
        if (form["new"] != null) return page.Of(request, title, ShowKey(accounts.Create()));
        if (accounts.Find(form["key"]) is not { } account)
            return page.Of(request, title, "<p><strong>{practice_account_wrong_key}</strong></p>" + choices, PracticeSignIn.WrongKeyStatus);
        // The forms name no action, so a browser posts them to the address it is on; that is why
        // the state is read from the query and not from the form.
        var answer = new NameValueCollection { [grantName] = grant(account), ["state"] = QueryOf(request)["state"] };
        return Page.Redirect(request, $"{nextPage}?{Write(answer)}");
    }

    static string ShowKey(string key) => $$"""
        <p>{practice_account_keep_key}</p>
        <form method="post"><input name="key" value="{{key}}" aria-label="{page_key}" readonly><button>{practice_account_continue}</button></form>
        """;

    static NameValueCollection QueryOf(HttpRequest request) => HttpUtility.ParseQueryString(request.Uri.Query);
    static NameValueCollection FormOf(HttpRequest request) => HttpUtility.ParseQueryString(request.Body?.AsText() ?? "");

    /// <summary>
    /// AllKeys holds a null for a value without a name, and OfType drops it.
    /// </summary>
    static string? Write(NameValueCollection answer) =>
        HttpExtentions.ToQueryString(answer.AllKeys.OfType<string>().Select(key => KeyValuePair.Create(key, answer[key] ?? "")), uriEscape: true);

    static string? LoopbackIn(NameValueCollection answer) =>
        Loopback.Match(answer["state"] ?? "") is { Success: true } match ? match.Groups[1].Value : null;

    /// <summary>
    /// Group 1 is the address alone, without the prefix and without what follows an "&amp;". A path
    /// that goes on, as in "local_oauth2", another host or a port of six digits gives no match.
    /// </summary>
    [GeneratedRegex(@"^redirtodaport=(http://localhost:[0-9]{1,5}/local_oauth)(&|\z)")]
    static partial Regex Loopback { get; }
}
