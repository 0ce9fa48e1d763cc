using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine;
using Quillfen.Network.Http;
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
            Task.Run(() => Answer(pieces));
            return http.RegisterRequest(new(HttpMethod.Get, new($"http://{listener.LocalEndpoint}/")) { IsDownload = isDownload }, token);
        }

        public HttpResponse Finish(MarloTask<HttpResponse> task)
        {
            for (; task.Status == MarloTaskStatus.Pending; Thread.Sleep(1)) loop.Frame();
            return task.Result;
        }

        public void Dispose()
        {
            http.Dispose();
            listener.Dispose();
            SynchronizationContext.SetSynchronizationContext(null);
        }

        static TcpListener Listen()
        {
            var listener = new TcpListener(IPAddress.Loopback, 0);
            listener.Start();
            return listener;
        }

        async Task Answer(string[] pieces)
        {
            using var client = await listener.AcceptSocketAsync();
            await client.ReceiveAsync(new byte[4096]);
            foreach (string piece in pieces)
            {
                await client.SendAsync(Encoding.ASCII.GetBytes(piece));
                await Task.Delay(150);
            }
            await Task.Delay(5000);
        }
    }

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
}
