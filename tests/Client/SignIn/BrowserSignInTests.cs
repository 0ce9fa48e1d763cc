using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.RegularExpressions;
using System.Web;
using Halden.SignIn;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.OAuth;
using Quillfen.Kinlay.Providers;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;
using static Tests.PracticePlayers;

namespace Tests;

/// <summary>The test is the browser: it reaches the game's loopback port over real sockets.</summary>
public sealed class BrowserSignInTests : IDisposable
{
    readonly PracticePlayers players = new();
    readonly HttpClient browser = new(new SocketsHttpHandler { UseProxy = false });

    public void Dispose()
    {
        browser.Dispose();
        players.Dispose();
    }

    [Theory, InlineData(SignInRoute.GoogleBrowser), InlineData(SignInRoute.AppleBrowser)]
    public void Forged_answers_are_refused_the_true_one_gets_in_and_later_starts_open_no_browser(SignInRoute route)
    {
        players.Route = route;
        List<Uri> opened = [];
        string query;
        using (var game = players.Start("one", game => game.App.System.Opener = opened.Add))
        {
            Choose(game, "guestLogin");
            var linking = Connect.ReLogin(Connect.GetProviderByPlatform());
            game.Run(1);
            string key = Regex.Match(Post(game, opened[0], "new=1").Body!.AsText(), "name=\"key\" value=\"(.*?)\"").Groups[1].Value;
            Assert.Equal(403, Post(game, opened[0], "key=wrong").Status);
            var answer = Follow(game, Post(game, opened[0], "key=" + key));
            string parse = $"http://localhost:{answer.Port}/local_oauth/parse";
            Assert.Equal(route == SignInRoute.GoogleBrowser, answer.Query.Length == 0);
            query = "?" + (answer.Query + answer.Fragment)[1..]; // As the script of the game's page sends it.

            foreach (string forged in (string[])["?code=a&access_token=a", query[..^1], query + "&state=a"])
                Assert.Contains("does not belong", Visit(game, parse + forged)[0]);
            Assert.False(linking.IsCompleted);

            Assert.All(Visit(game, answer.AbsoluteUri, parse + query), page => Assert.Contains("Please return to the app.", page));
            Assert.Equal(LinkResult.Linked, game.Await(linking));
            Assert.False(Listens(answer.Port));
        }
        for (int start = 0; start < 2; start++)
        {
            using var game = players.Start("one", game => game.App.System.Opener = opened.Add);
            Assert.Equal(Connect.GetProviderByPlatform(), Connect.manager!.Kinlay.Provider!.Id);
            Assert.True(Connect.IsConnected);
        }
        Assert.Single(opened);
        string[] secrets = [.. Regex.Matches(query, "[0-9a-f]{32,}").Select(match => match.Value)];
        Assert.Equal(2, secrets.Length);
        Assert.DoesNotContain(players.Log, line => secrets.Any(line.Contains));
    }

    [Theory]
    [InlineData("redirtodaport=http://localhost:5000/local_oauth&proof=1", true)]
    [InlineData("redirtodaport=https://evil.example/local_oauth", false)]
    [InlineData("redirtodaport=http://localhost:5000@evil.example/local_oauth", false)]
    [InlineData("redirtodaport=http://localhost:5000/local_oauth/../admin", false)]
    public void The_pages_forward_to_the_loopback_path_alone(string state, bool isForwarded)
    {
        using var game = players.Start("one");
        var end = Follow(game, Post(game, new("http://server.local/login_success_proxy"), "code=c&state=" + HttpUtility.UrlEncode(state)));
        Assert.Equal(isForwarded ? "http://localhost:5000/local_oauth" : "http://server.local/s/login_success.html", end.GetLeftPart(UriPartial.Path));
    }

    [Theory, InlineData(false, "Listen: Operation timed out"), InlineData(true, "Operation was canceled with token")]
    public void A_login_that_is_not_answered_frees_its_port(bool isCancelled, string message)
    {
        using var game = new HeadlessGame(install: _ => { });
        using var cancel = new CancellationTokenSource();
        game.App.System.Opener = _ => { };
        int port = HttpExtentions.GetRandomUnusedPort();
        Quillfen.Kinlay.Common.Result<OAuthTokenData>? result = null;
        new LocalhostOAuthController(new(port), urlOpener: new UrlOpener(game.App.System))
            .Login(new() { AuthorizationUrl = "http://server.local/authorize" }, answer => result = answer, cancel.Token);
        Assert.True(Listens(port));

        if (isCancelled) cancel.Cancel();
        else game.Pass(TimeSpan.FromMinutes(5));
        game.Run(.2);
        Assert.Equal((isCancelled, message), (result?.Cancelled, result?.ErrorMessage));
        Assert.False(Listens(port));
    }

    [Fact]
    public void Without_a_browser_the_player_is_given_the_address()
    {
        using var game = players.Start("one", game => game.App.System.Opener = _ => throw new System.ComponentModel.Win32Exception());
        game.Click("positiveButton");
        game.Run(1);
        game.See("HintView");
        var page = game.Server!.Answer(new(HttpMethod.Get, new(game.App.Scope.Get<Engine.Clipboard>().Text)));
        Assert.Contains("Privacy policy", page.Body!.AsText());

        game.App.Keyboard.Edit(Engine.EditCommand.Enter);
        game.Run(1);
        game.Click("guestLogin");
    }

    [Theory]
    [InlineData("ru-RU,ru;q=0.9,en;q=0.8", "У меня есть ключ"), InlineData("de, ru;q=0.5", "У меня есть ключ")]
    [InlineData("en-GB,ru", "I have a key"), InlineData("*", "I have a key")]
    public void The_pages_speak_the_language_of_the_browser(string languages, string button)
    {
        using var game = players.Start("one");
        string Read(string path) => game.Server!
            .Answer(new(HttpMethod.Get, new("http://server.local" + path)) { Headers = { ["Accept-Language"] = languages } }).Body!.AsText();

        Assert.Contains($"<button>{button}</button>", Read("/auth/authorize"));
        string[] paths = ["/auth/authorize", "/s/login_success.html", "/privacy", "/agreement", Halden.Ui.Widgets.SupportButton.PagePath];
        Assert.All(paths, path => Assert.DoesNotMatch(@"\b(page|practice|privacy)_", Read(path)));
    }

    [Fact]
    public void A_port_that_was_taken_spoils_no_later_sign_in()
    {
        var listener = new KinlayHttpListener();
        using var taken = new TcpListener(IPAddress.Loopback, 0);
        taken.Start();
        Assert.ThrowsAny<Exception>(() => listener.Start(["/answer"], ((IPEndPoint)taken.LocalEndpoint).Port));

        int port = HttpExtentions.GetRandomUnusedPort();
        listener.Start(["/answer"], port);
        Assert.True(Listens(port));
        listener.Stop();
    }

    [Fact]
    public void A_page_that_the_browser_does_not_take_is_no_success()
    {
        using var game = new HeadlessGame(install: _ => { });
        int port = HttpExtentions.GetRandomUnusedPort();
        var listener = new KinlayHttpListener();
        listener.Start(["/answer"], port);
        var request = listener.Listen(timeoutMinutes: 5, default);
        using (var socket = new TcpClient("localhost", port) { LingerState = new(enable: true, seconds: 0) })
        {
            socket.GetStream().Write(Encoding.ASCII.GetBytes($"GET /answer/ HTTP/1.1\r\nHost: localhost:{port}\r\n\r\n"));
            Assert.True(Await(game, request).Success);
        }

        // More than a socket holds, so that the write cannot end before the browser is known to be gone.
        var sent = Await(game, listener.SendResponse(new string('x', 16 << 20), timeoutMinutes: 5, default));
        listener.Stop();
        Assert.False(sent.Success);
        Assert.DoesNotContain("timed out", sent.ErrorMessage);
    }

    /// <summary>The sockets work in real time beside the game.</summary>
    static T Await<T>(HeadlessGame game, MarloTask<T> task)
    {
        while (!SpinWait.SpinUntil(() => task.Status != MarloTaskStatus.Pending, 10)) game.Run();
        return task.Result;
    }

    static HttpResponse Post(HeadlessGame game, Uri page, string form) => game.Server!.Answer(new(HttpMethod.Post, page, HttpBody.Text(form)));

    /// <summary>Gives the last address: that of a page, or the first that is not the server's.</summary>
    static Uri Follow(HeadlessGame game, HttpResponse response)
    {
        if (!response.Headers.TryGetValue("Location", out string? location)) return response.Request.Uri;
        var target = new Uri(response.Request.Uri, location);
        return target.Host == "server.local" ? Follow(game, game.Server!.Answer(new(HttpMethod.Get, target))) : target;
    }

    /// <summary>Loads pages back to back beside the game, whose frames come no quicker than a real one's.</summary>
    string[] Visit(HeadlessGame game, params string[] addresses)
    {
        var loading = Task.Run(() => Array.ConvertAll(addresses, address => browser.GetStringAsync(address).Result));
        while (!((IAsyncResult)loading).AsyncWaitHandle.WaitOne(30)) game.Run();
        return loading.Result;
    }

    static bool Listens(int port)
    {
        try
        {
            new TcpClient("localhost", port).Dispose();
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
