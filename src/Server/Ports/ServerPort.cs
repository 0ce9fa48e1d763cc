using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Extensions;
using Microsoft.Extensions.Hosting;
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
    const int bufferSize = 4096, largestMessage = 64 << 10, largestUpload = 8 << 20, mostConnections = 1000;

    readonly WebApplication application;
    readonly ServerThread thread;
    readonly LocalServer server;
    // Calls take turns, so that all of them hold one place in the thread's queue and one large body in memory.
    readonly SemaphoreSlim calls = new(1), uploads = new(1);
    int visitors;
    long lastVisit;

    ServerPort(LocalServer server, int port)
    {
        this.server = server;
        thread = new(server);
        // Any other builder takes settings from the working directory, and watches all folders below it.
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore();
        builder.WebHost.UseShutdownTimeout(TimeSpan.FromSeconds(1));
        builder.WebHost.UseSockets(options => options.MaxReadBufferSize = 2 * largestMessage);
        builder.WebHost.ConfigureKestrel(options =>
        {
            options.Listen(IPAddress.Loopback, port, listening => listening.Use(CountVisitors));
            options.Limits.MaxRequestBodySize = largestUpload;
            options.Limits.MaxConcurrentConnections = mostConnections;
            options.Limits.MaxConcurrentUpgradedConnections = mostConnections;
        });
        application = builder.Build();
        application.UseWebSockets(new() { KeepAliveInterval = TimeSpan.FromSeconds(20), KeepAliveTimeout = TimeSpan.FromSeconds(20) });
        application.Run(Serve);
    }

    public Uri Address => new(application.Urls.First());

    /// <param name="port">0 takes any.</param>
    /// <exception cref="PortTakenException"/>
    public static async Task<ServerPort> Open(LocalServer server, int port)
    {
        var opened = new ServerPort(server, port);
        try
        {
            await opened.application.StartAsync();
            return opened;
        }
        catch (Exception error)
        {
            await opened.DisposeAsync(); // The listener's thread would keep the process alive.
            if (error.InnerException is AddressInUseException) throw new PortTakenException(port, server.Get<DeveloperMode>().IsOn);
            // Linux keeps the lowest ports to itself, and Windows whole ranges of them.
            if (error is SocketException) throw new IOException($"Port {port} cannot be used: {error.Message}", error);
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

    /// <summary>Waits until nobody has been here for a while and all matches are decided: closing the game dodges no defeat.</summary>
    /// <param name="isOutdated">
    /// Whether the program has been built anew. Then it waits only until nobody is here, so that the next game gets the new rules.
    /// </param>
    /// <param name="ending">Ends the wait within a moment, whoever is there.</param>
    public async Task WaitUntilLeft(TimeSpan time, Func<bool> isOutdated, CancellationToken ending)
    {
        lastVisit = Environment.TickCount64; // A slow computer takes long to come here.
        async Task<bool> IsNeeded() => visitors > 0 || (!isOutdated() && (WasVisitedWithin(time) || await IsMatchRunning()));
        while (!ending.IsCancellationRequested && await IsNeeded()) await Task.Delay(200);
    }

    Task<bool> IsMatchRunning() => thread.Ask(() => server.Get<Matches.Matches>().AnyIsRunning);

    bool WasVisitedWithin(TimeSpan time) => Environment.TickCount64 - lastVisit < time.TotalMilliseconds;

    /// <summary>Each game keeps a connection open for as long as it runs, be it only that of its greetings.</summary>
    ConnectionDelegate CountVisitors(ConnectionDelegate serve) => async connection =>
    {
        Interlocked.Increment(ref visitors);
        try
        {
            await serve(connection);
        }
        finally
        {
            lastVisit = Environment.TickCount64;
            Interlocked.Decrement(ref visitors);
        }
    };

    async Task Serve(HttpContext context)
    {
        if (IsForeign(context.Request))
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        if (context.WebSockets.IsWebSocketRequest)
            await Connect(await context.WebSockets.AcceptWebSocketAsync(), context.RequestAborted);
        else if (IsUpload(context.Request)) await InTurn(uploads, () => Answer(context));
        else await Answer(context);
    }

    async Task Connect(WebSocket platformSocket, CancellationToken aborted)
    {
        var socket = new PortSocket();
        var visitor = await thread.Ask(() => server.Open(socket));
        socket.Pump = new MessagePump(platformSocket, bufferSize, largestMessage,
            message => thread.Do(() => visitor.Receive(message)),
            closed => thread.Post(() => visitor.HandleClosed(closed.closeCode)))
        {
            MaxBacklog = Link.LargestBacklog,
        };
        await socket.Pump.Run(aborted);
    }

    async Task Answer(HttpContext context)
    {
        var request = await Read(context.Request);
        var response = new HttpResponse(request, StatusCodes.Status500InternalServerError);
        await InTurn(calls, () => thread.Do(() => response = server.Answer(request)));
        context.Response.StatusCode = response.Status;
        foreach (var (name, value) in response.Headers) context.Response.Headers[name] = value;
        if (response.Body is not { } body) return;
        context.Response.ContentType = body.ContentType;
        context.Response.ContentLength = body.Bytes.Length;
        await context.Response.Body.WriteAsync(body.Bytes);
    }

    /// <summary>
    /// Any web page can make the player's browser call this port: it then names the page as the origin,
    /// or as the host when the page's own name was made to lead here.
    /// </summary>
    static bool IsForeign(Microsoft.AspNetCore.Http.HttpRequest request)
    {
        string host = request.Host.Host;
        bool isLoopback = host == "localhost" || (IPAddress.TryParse(host, out var address) && IPAddress.IsLoopback(address));
        return !isLoopback || request.Headers.Origin.Any(origin => origin != $"http://{request.Host}");
    }

    static bool IsUpload(Microsoft.AspNetCore.Http.HttpRequest request) =>
        request.ContentLength > largestMessage || request.Headers.TransferEncoding.Count > 0;

    static async Task InTurn(SemaphoreSlim line, Func<Task> work)
    {
        await line.WaitAsync();
        try
        {
            await work();
        }
        finally
        {
            line.Release();
        }
    }

    static async Task<HttpRequest> Read(Microsoft.AspNetCore.Http.HttpRequest source)
    {
        var bytes = new MemoryStream((int)Math.Min(source.ContentLength ?? 0, largestUpload));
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
