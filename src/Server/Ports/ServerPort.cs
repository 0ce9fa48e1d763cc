using System.Net;
using System.Net.WebSockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Extensions;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;
using Quillfen.Network.Http;
using Quillfen.Network.Sockets;
using Server.Host;
using Server.Links;
using HttpRequest = Quillfen.Network.Http.HttpRequest;
using HttpResponse = Quillfen.Network.Http.HttpResponse;

namespace Server.Ports;

/// <summary>Opens the local server to other processes of this machine: its HTTP calls and its sockets on one port.</summary>
public sealed class ServerPort : IAsyncDisposable
{
    const int bufferSize = 4096, largestMessage = 1 << 20;

    readonly WebApplication application;
    readonly ServerThread thread;
    readonly LocalServer server;
    int visits;
    long lastVisit = Environment.TickCount64;

    ServerPort(LocalServer server, int port)
    {
        this.server = server;
        thread = new(server);
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseShutdownTimeout(TimeSpan.FromSeconds(1));
        builder.WebHost.ConfigureKestrel(options =>
        {
            options.Listen(IPAddress.Loopback, port);
            options.Limits.MaxRequestBodySize = largestMessage;
        });
        application = builder.Build();
        application.UseWebSockets(new() { KeepAliveInterval = TimeSpan.FromSeconds(20), KeepAliveTimeout = TimeSpan.FromSeconds(20) });
        application.Run(Serve);
    }

    public Uri Address => new(application.Urls.First());

    /// <summary>Fails when the port is taken; 0 takes any.</summary>
    public static async Task<ServerPort> Open(LocalServer server, int port)
    {
        var opened = new ServerPort(server, port);
        try
        {
            await opened.application.StartAsync();
            return opened;
        }
        catch
        {
            await opened.DisposeAsync(); // Its thread would keep the process alive.
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        await application.StopAsync();
        await application.DisposeAsync();
        thread.Dispose();
    }

    /// <summary>Waits until the system or Ctrl+C ends the process.</summary>
    public Task WaitUntilStopped() => application.WaitForShutdownAsync();

    /// <summary>Waits until nobody has been here for a while.</summary>
    public async Task WaitUntilLeft(TimeSpan time)
    {
        while (visits > 0 || Environment.TickCount64 - lastVisit < time.TotalMilliseconds) await Task.Delay(500);
    }

    async Task Serve(HttpContext context)
    {
        Interlocked.Increment(ref visits);
        try
        {
            if (context.WebSockets.IsWebSocketRequest)
                await Connect(await context.WebSockets.AcceptWebSocketAsync(), context.RequestAborted);
            else await Answer(context);
        }
        finally
        {
            lastVisit = Environment.TickCount64;
            Interlocked.Decrement(ref visits);
        }
    }

    async Task Connect(WebSocket platformSocket, CancellationToken aborted)
    {
        var socket = new PortSocket();
        var visitor = await thread.Ask(() => server.Open(socket));
        socket.Pump = new MessagePump(platformSocket, bufferSize, largestMessage,
            message => thread.Post(() => visitor.Receive(message)),
            closed => thread.Post(() => visitor.HandleClosed(closed.closeCode)));
        await socket.Pump.Run(aborted);
    }

    async Task Answer(HttpContext context)
    {
        var request = await Read(context.Request);
        var response = await thread.Ask(() => server.Answer(request));
        context.Response.StatusCode = response.Status;
        foreach (var (name, value) in response.Headers) context.Response.Headers[name] = value;
        if (response.Body is not { } body) return;
        context.Response.ContentType = body.ContentType;
        context.Response.ContentLength = body.Bytes.Length;
        await context.Response.Body.WriteAsync(body.Bytes);
    }

    static async Task<HttpRequest> Read(Microsoft.AspNetCore.Http.HttpRequest source)
    {
        var bytes = new MemoryStream();
        await source.Body.CopyToAsync(bytes);
        var body = bytes.Length > 0 ? new HttpBody(bytes.ToArray(), source.ContentType) : null;
        var request = new HttpRequest(new(source.Method), new(source.GetEncodedUrl()), body);
        foreach (var (name, values) in source.Headers) request.Headers[name] = $"{values}";
        return request;
    }

    sealed class PortSocket : ISocket
    {
        public MessagePump Pump = null!;

        public void Send(byte[] message) => Pump.Send(message);
        public void Close(ushort code) => Pump.Close(code);
    }
}
