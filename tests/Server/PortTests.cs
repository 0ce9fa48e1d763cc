/*
 * Opens the server on a real loopback port and checks whom it answers, when it gives way to
 * another server and how it bears load. InitializeAsync starts a server and its port before each
 * test, and DisposeAsync takes them down in reverse order. Some tests go through HTTP or a
 * WebSocket, while others build a second server, a thread or a message pump of their own to test
 * that part alone.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using Quillfen.Network.Http;
using Quillfen.Network.Sockets;
using Server.Collectors;
using Server.Host;
using Server.Ports;

namespace Tests;

/// <summary>The server on a real port, among strangers.</summary>
public sealed class PortTests : IAsyncLifetime
{
    /// <summary>
    /// Limits the waits, so that a server that hangs fails the test instead of blocking the run.
    /// </summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(30);

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("port");
    /// <summary>
    /// Without this a proxy set up on the machine could get between the test and the loopback
    /// address.
    /// </summary>
    readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false });
    LocalServer server = null!;
    ServerPort port = null!;

    public async Task InitializeAsync()
    {
        server = new(TimeProvider.System, folder.FullName, new Random(1));
        // With port 0 the system picks a free one, so tests can run side by side; port.Address
        // tells which it was.
        port = await ServerPort.Open(server, 0);
    }

    public async Task DisposeAsync()
    {
        http.Dispose();
        await port.DisposeAsync();
        server.Dispose();
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task No_web_page_but_its_own_can_use_the_server()
    {
        // Host and origin are checked separately. Another port is another origin, and browsers
        // send \"null\" for pages without a real one. In the last case host and origin agree, but
        // the host merely begins like the local address, so it is refused too.
        string own = port.Address.Authority;
        (string Host, string? Origin, int Status)[] calls =
        [
            (own, null, 200), (own, $"http://{own}", 200), ($"localhost:{port.Address.Port}", null, 200), ("[::1]", null, 200),
            (own, "https://evil.example", 403), (own, "http://127.0.0.1:1", 403), (own, "null", 403),
            ("evil.example", null, 403), ("127.0.0.1.evil.example", "http://127.0.0.1.evil.example", 403),
        ];
        foreach (var call in calls)
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(port.Address, "/v4/gdpr")) { Headers = { Host = call.Host } };
            if (call.Origin != null) request.Headers.Add("Origin", call.Origin);
            // Comparing the whole tuple makes a failure show the host and origin along with the
            // status.
            Assert.Equal(call, call with { Status = (int)(await http.SendAsync(request)).StatusCode });
        }

        using var socket = new ClientWebSocket();
        socket.Options.SetRequestHeader("Origin", "https://evil.example");
        // A refused handshake surfaces in ClientWebSocket as this exception, not as a status code.
        await Assert.ThrowsAsync<WebSocketException>(() => socket.ConnectAsync(new($"ws://{own}"), http, default));
    }

    [Fact]
    public async Task Only_who_has_the_key_in_the_folder_is_taken_for_its_server()
    {
        Assert.True(await Greeting.IsAnsweredAt(port.Address, folder.FullName));
        Assert.True(await Greeting.IsAnsweredAt(port.Address, serverFolder: null));

        string otherFolder = Path.Combine(folder.FullName, "other");
        using var other = new LocalServer(TimeProvider.System, otherFolder, new Random(1));
        await using var otherPort = await ServerPort.Open(other, 0);
        // The other server does answer, but with the key of its own folder. With no folder given,
        // as above, any such server would do.
        Assert.False(await Greeting.IsAnsweredAt(otherPort.Address, folder.FullName));
    }

    [Fact]
    public async Task A_server_of_an_earlier_build_makes_room_as_soon_as_no_game_runs()
    {
        // The hour is far longer than the test, so what ends the wait is the absence of a game,
        // not the time running out.
        Task Leave() => port.WaitUntilLeft(TimeSpan.FromHours(1), isOutdated: () => true, default);
        await Leave().WaitAsync(patience);
        // A game that waits for its player has no other connection than that of its greetings.
        Assert.True(await Greeting.IsAnsweredAt(port.Address, folder.FullName));
        var leaving = Leave();
        // The greeting just now counts as a sign of a game, so the wait must still be open after
        // half a second.
        Assert.NotSame(leaving, await Task.WhenAny(leaving, Task.Delay(500)));
    }

    [Fact]
    public void A_step_comes_when_it_is_due_however_much_work_waits()
    {
        using var idle = new LocalServer(TimeProvider.System, Path.Combine(folder.FullName, "idle"), new Random(1));
        using var thread = new ServerThread(idle);
        using var stepped = new ManualResetEventSlim();
        using var ended = new ManualResetEventSlim();
        var waiting = Stopwatch.StartNew();
        void Flood()
        {
            // The work posts itself again, so the queue is never empty until the step has come.
            // The time limit ends the flood even if it never comes, and the assertion below then
            // fails instead of the test hanging.
            if (!stepped.IsSet && waiting.Elapsed < patience) thread.Post(Flood);
            else ended.Set();
        }
        thread.Post(() =>
        {
            idle.Get<Schedule>().After(TimeSpan.FromMilliseconds(20), stepped.Set);
            Flood();
        });
        ended.Wait();
        Assert.True(waiting.Elapsed < patience);
    }

    [Fact]
    public async Task A_socket_is_read_no_faster_than_it_is_served_and_cut_when_it_does_not_read()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var wire = new TcpClient();
        await wire.ConnectAsync((IPEndPoint)listener.LocalEndpoint);
        using var accepted = await listener.AcceptTcpClientAsync();
        // Both ends of one TCP connection are wrapped directly, without an HTTP handshake. This
        // end sends but never reads.
        using var deaf = WebSocket.CreateFromStream(wire.GetStream(), new());
        using var socket = WebSocket.CreateFromStream(accepted.GetStream(), new() { IsServer = true });

        int received = 0;
        TaskCompletionSource first = new(), served = new();
        var closed = new TaskCompletionSource<WebSocketCloseArgs>();
        Task Receive(byte[] _)
        {
            received++;
            first.TrySetResult();
            // The task stays open until the test completes it, which holds the pump at its first
            // message.
            return served.Task;
        }
        var pump = new MessagePump(socket, 100, 100, Receive, closed.SetResult) { MaxBacklog = 1 << 20 };
        for (int i = 0; i < 10; i++) await deaf.SendAsync(new byte[10], WebSocketMessageType.Binary, true, default);
        var running = pump.Run(default);
        await first.Task.WaitAsync(patience);
        // Ten messages are on the wire, but the pump may not take the second while the first is
        // being served.
        Assert.Equal(1, received);
        served.SetResult();

        byte[] message = new byte[1 << 16];
        // A thousand messages of 64 KiB make 62.5 MiB against a backlog of 1 MiB. That is far more
        // than socket buffers would swallow, so the pump has to give up and close.
        for (int i = 0; i < 1000; i++) pump.Send(message);
        await running.WaitAsync(patience);
        Assert.Equal("The other side does not read", (await closed.Task).closeMessage);
    }

    [Fact]
    public void Large_statistics_push_older_ones_out()
    {
        var collector = server.Get<StatisticsCollector>();
        var batch = HttpBody.Text($$"""[{"type": "fps", "v": 2, "junk": "{{new string('x', 300_000)}}"}]""");
        // Forty posts of 300 kB come to about 12 MB. Each is accepted, yet at most four events
        // remain.
        for (int post = 0; post < 40; post++) Assert.Equal(200, collector.Collect(new(HttpMethod.Post, port.Address, batch)).Status);
        Assert.InRange(collector.Events.Count(), 1, 4);
    }
}
