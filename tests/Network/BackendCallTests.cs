/*
 * Checks how a path or address becomes a request: which host and method it gets, how it is signed,
 * and which domain it goes to when the configured one does not answer. Backend stands in for the
 * network, records the requests and completes them at once, so most results can be read without
 * running frames. A temporary folder for each test holds what PlayerFolder and Preferences keep,
 * and Dispose deletes it and clears the thread's synchronization context.
 */
using Engine;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Tests;

public sealed class BackendCallTests : IDisposable
{
    const string reserve = "brindlegame.example";

    /// <summary>Answers on one domain only.</summary>
    sealed class Backend(string domain) : IRequestResponseManager
    {
        public List<HttpRequest> Calls { get; } = [];
        public string Text { get; set; } = """{"ok":1}""";

        public MarloTask<HttpResponse> RegisterRequest(HttpRequest request, CancellationToken token = default)
        {
            Calls.Add(request);
            // Compares the end of the host, so "api." and "static." in front of the domain are
            // reached too. Other hosts get status 0 and no body.
            bool isReachable = request.Uri.Host.EndsWith(domain);
            var response = isReachable ? new HttpResponse(request, 200, HttpBody.Json(Text)) : new(request, 0);
            return MarloTasksUtilities.GetCompletedTask(response);
        }

        public void CancelAllRequests() { }
    }

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();
    readonly Loop loop = new(TimeProvider.System);

    public void Dispose()
    {
        folder.Delete(true);
        SynchronizationContext.SetSynchronizationContext(null);
    }

    /// <summary>
    /// Plain paths go to the api host as a signed POST, those ending in .json or .lng to the static
    /// host as an unsigned GET; "/s/revision" has no ending and stays on the api host. The second
    /// row shows that doubled slashes in the path are merged and that the caller's version=1 gives
    /// way to the build's 1.2, while x=2// is kept. Full addresses and foreign hosts get neither
    /// signature nor cookie.
    /// </summary>
    [Theory]
    [InlineData("/user/get", "POST", $"http://api.{reserve}/user/get?request_auth=R&version=1.2", true)]
    [InlineData("user//get?version=1&x=2//", "POST", $"http://api.{reserve}/user/get?x=2//&request_auth=R&version=1.2", true)]
    [InlineData("/s/data.json", "GET", $"http://static.{reserve}/s/data.json", true)]
    [InlineData("/s/revision", "POST", $"http://api.{reserve}/s/revision?request_auth=R&version=1.2", true)]
    [InlineData("/texts/en.lng", "GET", $"http://static.{reserve}/texts/en.lng", true)]
    [InlineData("https://example.org:81/x", "GET", "https://example.org:81/x", false)]
    [InlineData("wss://example.org/x", "GET", "wss://example.org/x", false)]
    [InlineData("example.org:81/x", "GET", "http://example.org/x", false)]
    [InlineData("127.0.0.1:81/x", "GET", "http://127.0.0.1:81/x", false)]
    public void Backend_calls_are_addressed_signed_and_sent_to_the_domain_that_answers(string text, string method, string address, bool hasCookie)
    {
        var backend = new Backend(reserve);
        var http = new MarloHttpConnection(backend, new(backend, new(new PlayerFolder(folder.FullName))))
        {
            Environment = new()
            {
                Host = "api.brindle.example",
                StaticHost = "static.brindle.example",
                Sandbox = "sbx",
                ProjectIdent = "GAME",
                BuildVersion = "1.2",
                RequestAuth = "R",
            },
        };
        Assert.Equal(MarloTaskStatus.Resolved, http.RegisterRequest(text).Status);
        // The search for a domain that answers sends requests too, so the call under test is the
        // last one.
        var call = backend.Calls[^1];
        Assert.Equal((method, address), (call.Method.Method, call.Uri.ToString()));
        Assert.Equal(hasCookie ? "tavor_dsand.game=sbx;" : null, call.Headers.GetValueOrDefault("Cookie"));
    }

    /// <summary>
    /// The first rows change the domain and keep scheme, subdomain, port, path and query. The last
    /// row holds texts that must come back untouched: a host with a further "dev" level, a foreign
    /// host and a text that is no address.
    /// </summary>
    [Theory]
    [InlineData("api.brindle.example", "api.third.example"), InlineData("api.brindle.example:81/x", "api.third.example:81/x")]
    [InlineData("wss://a.b.brindle.example:81/x?y", "wss://a.b.third.example:81/x?y"), InlineData("//a.brindle.example", "//a.third.example")]
    [InlineData("api.dev.brindle.example", "api.dev.brindle.example"), InlineData("example.org/x", "example.org/x"), InlineData("a b", "a b")]
    public void A_written_address_moves_to_an_added_domain_and_keeps_its_form(string text, string moved)
    {
        var domains = new MarloCheckDomainAvailability(new Backend("third.example"), new(new PlayerFolder(folder.FullName)));
        domains.AddDomains("", null, "third.example");
        // The search must come first: it settles on the added domain, the one where this Backend
        // answers, and the address is then moved there.
        domains.Search();
        Assert.Equal(moved, domains.NormalizeHostDomain(text));
    }

    [Fact]
    public void Files_are_addressed_by_the_versions_of_the_last_list_that_could_be_read()
    {
        var backend = new Backend("example.org") { Text = "7\n2\n/s/map.json 12 300\n" };
        var domains = new MarloCheckDomainAvailability(backend, new(new PlayerFolder(folder.FullName)));
        var plain = new MarloUriFormatter(domains);
        var revisions = new MarloRevisionController(backend, plain);
        var http = new MarloHttpConnection(backend, domains, new RevisionUriFormatter(plain, revisions))
        {
            Environment = new() { Host = "api.example.org", StaticHost = "static.example.org" },
        };
        int reloads = 0;
        revisions.ReloadRevisionChanged += () => reloads++;
        revisions.Update();
        // The word "new" stands where a version number belongs, so this list cannot be read. The
        // update must fail as a whole: revision 7 and version 12 stay, no second reload is
        // announced, and other.json remains without a version.
        backend.Text = "8\n3\n/s/map.json 13 300\n/s/other.json new 1";
        Assert.IsType<InvalidOperationException>(revisions.Update().Error);

        Assert.Equal((7, 1), (revisions.GlobalRevision, reloads));
        Assert.Equal("http://static.example.org/s/map-ver12.json", $"{http.FormatUri("/s/map.json")}");
        Assert.Equal("http://static.example.org/s/other.json", $"{http.FormatUri("/s/other.json")}");
    }

    [Fact]
    public void A_search_that_is_reset_finds_nothing()
    {
        using var game = new HeadlessGame(install: _ => { });
        var domains = new MarloCheckDomainAvailability(new Backend(reserve), new(new PlayerFolder(folder.FullName)));
        // The delay of an hour keeps the search unfinished, so the reset meets one that is still
        // waiting. The search at the end has no delay and shows that the object can be used again.
        var search = domains.Search(new ServiceLink { Delay = TimeSpan.FromHours(1) });
        domains.ResetAndForget();
        game.Run();
        Assert.IsAssignableFrom<OperationCanceledException>(search.Error);
        Assert.Null(domains.ResultDomain);
        Assert.Equal(reserve, domains.Search().Result);
    }

    [Fact]
    public void The_domain_that_answered_last_is_asked_first()
    {
        var folder = new PlayerFolder(this.folder.FullName);
        // Both rounds share the folder. In the first, one call goes to a domain that is silent and
        // one to the reserve, and the second search needs none. In the second round the remembered
        // domain is asked at once, which leaves one call.
        foreach (int calls in new[] { 2, 1 })
        {
            using var preferences = new Preferences(folder);
            var backend = new Backend(reserve);
            var domains = new MarloCheckDomainAvailability(backend, preferences);
            Assert.Equal(reserve, domains.Search().Result);
            Assert.Equal(reserve, domains.Search().Result);
            Assert.Equal(calls, backend.Calls.Count);
        }
    }
}
