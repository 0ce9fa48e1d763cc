/*
 * Checks HTTP calls, redirects and certificates over real sockets on this machine and in real
 * time. `Line` holds the connection under test together with the `Loop` that drives it: a call is
 * registered, then `Finish` or `Run` turns frames on the test's thread until it is done. The other
 * side runs on background tasks, either as the scripted answer of `Line`, as the redirecting
 * `Crossroads`, or as a TLS listener made in the test. A call that gets no proper answer ends with
 * status 0 and a reason instead of an exception; cancelling is the exception to this.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Engine;
using Quillfen.Network.Base;
using Quillfen.Network.Http;
using Quillfen.Network.Sockets;
using Quillfen.Stratum.MarloTasks;

namespace Tests;

public class HttpTests
{
    /// <summary>Calls over real sockets. The other side sends what the test says, a piece every 150 ms, and then stands still.</summary>
    sealed class Line(double limit, double patience = 30) : IDisposable
    {
        readonly TcpListener listener = Listen();
        readonly Loop loop = new(TimeProvider.System);
        readonly EngineHttpConnection http = new(new(RequestTimeout: TimeSpan.FromSeconds(limit), ProgressTimeout: TimeSpan.FromSeconds(patience)));

        public MarloTask<HttpResponse> Call(bool isDownload, string[] pieces, CancellationToken token = default)
        {
            // Serves a single connection, so each call needs its own. It runs beside the test's
            // thread, which is busy with frames.
            Task.Run(() => Answer(pieces));
            return Call(new(HttpMethod.Get, new($"http://{listener.LocalEndpoint}/")) { IsDownload = isDownload }, token);
        }

        public MarloTask<HttpResponse> Call(HttpRequest request, CancellationToken token = default) => http.RegisterRequest(request, token);

        public HttpResponse Finish(MarloTask<HttpResponse> task)
        {
            Run(() => task.Status != MarloTaskStatus.Pending);
            return task.Result;
        }

        /// <summary>
        /// Has no time limit of its own: a condition that doesn't come true hangs the test. The
        /// callers rely on the limits of the connection under test.
        /// </summary>
        public void Run(Func<bool> isDone)
        {
            for (; !isDone(); Thread.Sleep(1)) loop.Frame();
        }

        public void Dispose()
        {
            http.Dispose();
            listener.Dispose();
            // The context belongs to the thread and not to this object. Left in place, it could
            // send a later test's continuations to a loop that nobody turns any more.
            SynchronizationContext.SetSynchronizationContext(null);
        }

        static TcpListener Listen()
        {
            // Port 0 lets the system choose a free port. The listener must be started before its
            // endpoint shows the real number, which the calls put into their address.
            var listener = new TcpListener(IPAddress.Loopback, 0);
            listener.Start();
            return listener;
        }

        async Task Answer(string[] pieces)
        {
            using var client = await listener.AcceptSocketAsync();
            // The request is read but not looked at; the answer is the same whatever was asked.
            await client.ReceiveAsync(new byte[4096]);
            foreach (string piece in pieces)
            {
                await client.SendAsync(Encoding.ASCII.GetBytes(piece));
                await Task.Delay(150);
            }
            // Keeps the socket open, so that a stalled answer ends by the client's limit and not
            // by a closed connection.
            await Task.Delay(5000);
        }
    }

    /// <summary>
    /// Nine pieces at 150 ms take about 1.35 seconds, over the limit of 1. The plain call fails on
    /// it, while the download goes on because data keeps coming. In the last case 2 of 9 promised
    /// bytes arrive and then nothing, so a patience of 2 seconds runs out well before the other
    /// side closes.
    /// </summary>
    [Theory]
    [InlineData(false, 9, 9, 0)]
    [InlineData(true, 9, 9, 200)]
    [InlineData(true, 2, 9, 0)]
    public void A_call_has_a_time_limit_and_a_download_one_without_progress(bool isDownload, int pieces, int length, int status)
    {
        using var line = new Line(limit: 1, patience: pieces < length ? 2 : 30);
        var response = line.Finish(line.Call(isDownload, [$"HTTP/1.1 200 OK\r\nContent-Length: {length}\r\n\r\n", .. Enumerable.Repeat("x", pieces)]));
        Assert.Equal((status, status == 0 ? null : new string('x', pieces)), (response.Status, response.Body?.AsText()));
    }

    /// <summary>
    /// A 404 is still an answer and comes back as a response. The second call gets no pieces and is
    /// cancelled before any frame has run, so it can't have finished otherwise.
    /// </summary>
    [Fact]
    public void Only_a_cancelled_call_fails()
    {
        using var line = new Line(limit: 60);
        Assert.Equal(404, line.Finish(line.Call(false, ["HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"])).Status);
        using var cancelling = new CancellationTokenSource();
        var cancelled = line.Call(false, [], cancelling.Token);
        cancelling.Cancel();
        Assert.Throws<TaskCanceledException>(() => cancelled.Result);
    }

    /// <summary>A server under two addresses, of which one leads on to either.</summary>
    sealed class Crossroads : IDisposable
    {
        readonly HttpListener listener = new();

        /// <summary>
        /// The property initializers run before this body, so both hosts already have their ports
        /// here.
        /// </summary>
        public Crossroads()
        {
            foreach (string host in (string[])[Host, OtherHost]) listener.Prefixes.Add($"http://{host}/");
            listener.Start();
            Task.Run(Answer);
        }

        public string Host { get; } = $"127.0.0.1:{ProgramTests.FreePort()}";
        public string OtherHost { get; } = $"127.0.0.1:{ProgramTests.FreePort()}";

        /// <summary>What came to the end of the way.</summary>
        public List<string> Arrived { get; } = [];

        public void Dispose() => listener.Close();

        async Task Answer()
        {
            // Ends when `Dispose` closes the listener and the waiting call throws. The exception
            // stays in the task, which nobody awaits.
            while (true)
            {
                var context = await listener.GetContextAsync();
                string body = await new StreamReader(context.Request.InputStream).ReadToEndAsync();
                // With `to` the request is sent on, by status 307 unless `by` says otherwise. The
                // new address carries no query, so a client that follows it lands in the other
                // branch and its body is noted. `Arrived` is filled before the response closes, so
                // a test can read it once its call is done.
                if (context.Request.QueryString["to"] is { } target)
                {
                    context.Response.StatusCode = int.Parse(context.Request.QueryString["by"] ?? "307");
                    context.Response.Headers["Location"] = $"http://{target}/";
                }
                else Arrived.Add(body);
                context.Response.Close();
            }
        }
    }

    /// <summary>
    /// A GET may follow to the other host. A POST with "login" may follow only to the same host,
    /// where the body arrives once; to the other host it ends with status 0, and the reason names
    /// that host. This also holds for 302, after which clients commonly go on without the body.
    /// </summary>
    [Theory]
    [InlineData(null, true, 307, 200), InlineData("login", true, 307, 0), InlineData("login", false, 307, 200), InlineData("login", true, 302, 0)]
    public void A_redirect_leads_to_other_hosts_but_no_call_with_a_body(string? body, bool isAway, int redirect, int status)
    {
        using var roads = new Crossroads();
        using var line = new Line(limit: 20);
        var start = new Uri($"http://{roads.Host}/?by={redirect}&to={(isAway ? roads.OtherHost : roads.Host)}");
        var response = line.Finish(line.Call(body == null ? new(HttpMethod.Get, start) : new(HttpMethod.Post, start, HttpBody.Json(body))));
        Assert.Equal(status, response.Status);
        if (status == 0) Assert.Contains(roads.OtherHost, response.Reason);
        Assert.Equal(isAway ? 0 : 1, roads.Arrived.Count(text => text == "login"));
    }

    /// <summary>
    /// Had the socket followed the redirect, its second request would have come without `to` and
    /// left an entry in `Arrived`, even an empty one.
    /// </summary>
    [Fact]
    public void A_socket_over_which_a_login_goes_follows_no_redirect()
    {
        using var roads = new Crossroads();
        using var line = new Line(limit: 20);
        var closed = new TaskCompletionSource();
        using var socket = new NetWS(new(new($"ws://{roads.Host}/?to={roads.OtherHost}")), new SimpleTickProvider());
        socket.OnClosed += _ => closed.SetResult();
        socket.Open();
        line.Run(() => closed.Task.IsCompleted);
        Assert.Empty(roads.Arrived);
    }

    [Fact]
    public void The_reason_says_what_is_wrong_with_a_certificate()
    {
        using var key = ECDsa.Create();
        var names = new CertificateRequest("CN=another.example", key, HashAlgorithmName.SHA256);
        // Valid from 1970 to 2070, so that the dates aren't at fault. The name differs from the
        // loopback address that is called, and this is what the reason must mention among any
        // other errors.
        using var certificate = names.CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(100));
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        Task.Run(async () =>
        {
            using var stream = new SslStream((await listener.AcceptTcpClientAsync()).GetStream());
            await stream.AuthenticateAsServerAsync(certificate);
        });
        using var line = new Line(limit: 20);
        var response = line.Finish(line.Call(new HttpRequest(HttpMethod.Get, new($"https://{listener.LocalEndpoint}/"))));
        Assert.Contains("RemoteCertificateNameMismatch", response.Reason);
    }
}
