/*
 * Checks OAuth sign-in from its smallest parts upwards: reading an answer, building the address of
 * the login page, and the controllers that show the page and report back. Controllers report
 * through a callback, which most tests collect in one list so that they can count the answers as
 * well as read them. The web view needs a running game for its frames. The nested Denying and
 * HostingPage answer inside the call itself, so their tests read the outcome directly after Login.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Backend;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Common.Utils;
using Quillfen.Kinlay.OAuth;
using Quillfen.Kinlay.Providers.Apple;
using Quillfen.Kinlay.WebView;

namespace Tests;

public sealed class OAuthTests
{
    const string landing = "https://host/s/login_success.html";

    /// <summary>
    /// xUnit makes a new instance for each test case, so the list starts empty and Assert.Single
    /// catches a callback that comes twice.
    /// </summary>
    readonly List<Result<OAuthTokenData>> answers = [];

    /// <summary>
    /// A value in the fragment wins over the same key in the query, and the other keys are merged:
    /// code 3 from the fragment joins id_token 2 from the query. A key repeated within the query is
    /// an error. The message for an unusable answer quotes the address without its query, so the
    /// state does not reach it. Of the JSON tokens, id_token is the one read here, not
    /// access_token.
    /// </summary>
    [Theory]
    [InlineData("https://host/a?code=1&id_token=2#code=3", "3/2")]
    [InlineData("https://host/a", "Result query is empty!")]
    [InlineData("https://host/a?code=1&code=2", "The oauth response repeats a key")]
    [InlineData("https://host/a?state=secret", "Was unable to extract any usable info from oauth response: https://host/a")]
    [InlineData("https://host/a?error=no&error_description=not%20you", "Got oauth error: no: not you")]
    [InlineData("""{"access_token":"0","code":"1","id_token":"2"}""", "1/2")]
    [InlineData("""{"error":"unauthorized_client"}""",
        "Got oauth error: unauthorized_client; If you are using test application be sure the user is added to testers")]
    public void Answers_are_read(string answer, string read)
    {
        IOAuthResultParser parser = OAuthUtilities.IsValidJson(answer) ? new JsonOAuthParser() : new DefaultOAuthParser();
        var result = parser.GetOAuthResult(answer, OAuthResponseType.Any);
        // Folds success and failure into one string for the rows: the error message if there is
        // one, otherwise code/token.
        Assert.Equal(read, result.ErrorMessage ?? $"{result.Data!.AuthorizationCode}/{result.Data.AuthorizationToken}");
    }

    /// <summary>
    /// With a query present, the new parameters join it ahead of the fragment. With only a
    /// fragment, they are appended to that. The space in response_type is escaped as %20, and a
    /// null permission still writes an empty scope.
    /// </summary>
    [Theory]
    [InlineData("https://host/a?own=1#Bpayload", "https://host/a?own=1&client_id=game&scope=&response_type=code%20id_token#Bpayload")]
    [InlineData("https://host/a#own", "https://host/a#own&client_id=game&scope=&response_type=code%20id_token")]
    public void An_address_keeps_what_it_had(string page, string built) => Assert.Equal(built, OAuthUtilities.BuildOAuthUri(new()
    {
        AuthorizationUrl = page,
        AppId = "game",
        Permissions = [null],
        AdditionalQueryData = new() { ["response_type"] = "code id_token" },
    }));

    [Fact]
    public void A_web_view_takes_no_forged_answer_and_its_closing_is_told_once()
    {
        using var game = new HeadlessGame(install: _ => { });
        // The view already stands at an address that begins with the landing page and carries a
        // code. Login must not take that for the player's answer, so two seconds later the list is
        // still empty.
        var view = new EditorWebViewAdapter { RedirectUrl = landing + "?code=forged" };
        new WebViewOAuthController(webView: view).Login(new() { AuthorizationUrl = "https://host/a", RedirectUrl = landing }, answers.Add, default);
        game.Run(2);
        Assert.Empty(answers);
        view.Hide();
        // The second Hide must add nothing, as Assert.Single would fail on two cancellations.
        view.Hide();
        Assert.True(Assert.Single(answers).Cancelled);
    }

    [Fact]
    public void A_web_view_that_could_never_close_answers_with_an_error()
    {
        using var game = new HeadlessGame(install: _ => { });
        game.ExpectErrors("CloseUrls is null or empty");
        // The settings have no RedirectUrl, and no frame is run afterwards: the error has to be
        // reported before Login returns.
        new WebViewOAuthController(webView: new AndroidWebViewAdapter(null!)).Login(new() { AuthorizationUrl = "https://host/a" }, answers.Add, default);
        Assert.False(Assert.Single(answers).Success);
    }

    [Fact]
    public void A_page_that_denies_access_is_tried_once_more()
    {
        var page = new Denying();
        List<Result> results = [];
        new AppleOAuthGateway("game", page, isDev: false).Login(results.Add, null, default);
        Assert.Equal("access_denied", Assert.Single(results).ErrorMessage);
        // The first denial leads to a logout and one more login. The second denial is final and
        // reaches the caller as the single result.
        Assert.Equal(["login", "logout", "login"], page.Calls);
    }

    [Fact]
    public void The_hosting_page_signs_in_where_there_is_one()
    {
        var page = new HostingPage();
        new CorvaneMarloOAuthController(page).Login(new() { AuthorizationUrl = "https://host/a", State = "old" }, answers.Add, default);
        // A real bridge refuses outside WebGL, and that too must arrive through the callback. It
        // logs in second, so its error is answers[1].
        var bridge = new JSBridge();
        new CorvaneMarloOAuthController(bridge).Login(new(), answers.Add, default);
        bridge.Destroy();

        Assert.Equal("https://host/a?client_id=&redirect_uri=https%3A%2F%2Fgame%2Fsocial%2Fstandalone%2Flogin&response_type=code", page.Address);
        Assert.Equal("granted", answers[0].Data!.AuthorizationCode);
        Assert.Equal("JSBridge supported only in WebGL", answers[1].ErrorMessage);
    }

    sealed class Denying : IOAuthController
    {
        public List<string> Calls { get; } = [];

        public void Login(OAuthConnectionSettings settings, Action<Result<OAuthTokenData>> callback, CancellationToken token)
        {
            Calls.Add("login");
            callback(Result<OAuthTokenData>.ErrorResult("access_denied"));
        }

        public void Logout() => Calls.Add("logout");
    }

    sealed class HostingPage : IJSBridge
    {
        public string? Address { get; private set; }

        /// <summary>
        /// Expects the address as the first argument and the callback as the second, and invokes
        /// the callback before returning. The answer keeps its leading question mark, as the query
        /// of a page address would.
        /// </summary>
        public IJSBridgeReturnValue Call(string method, object?[]? args = null, bool silent = false)
        {
            Address = (string?)args![0];
            ((Action<IJSBridgeCallback>)args[1]!)(new JSBridgeCallback { Arguments = ["?code=granted"] });
            return new JSBridgeReturnValue();
        }

        public IJSBridgeReturnValue Eval(string expression, bool silent = false) =>
            new JSBridgeReturnValue { JSResponseData = new JValue("http://game:81/play") };

        public IJSBridgeReturnValue LoadScript(string scriptUrl, string? id, Action? callback) => throw new NotSupportedException();
        public void Destroy() { }
    }
}
