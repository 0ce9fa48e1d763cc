/*
 * Times a command through the whole network client against an echo on a plain socket. Take starts
 * a local server and an echo host in this process, connects to both over loopback, and lets the
 * watch compare one exchange of each kind. The client does its work in frames of the loop, so its
 * side of the exchange runs them until the answer is there. Client, hosts and folder are taken
 * down in that order.
 */
using System.Net;
using System.Net.WebSockets;
using Engine;
using Halden.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.Logging;
using Quillfen.Network.Sockets;
using Quillfen.Stratum.Data;
using Server.Host;
using Server.Ports;
using Tests;

namespace Bench.Network;

/// <summary>A command to the local server and its answer, while frames run without a pause. Peer: a bare WebSocket that sends back what comes.</summary>
sealed class CommandRoundtrip : IMeasure
{
    public string Name => "command.roundtrip";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        var folder = Directory.CreateTempSubdirectory("bench");
        using var server = new LocalServer(TimeProvider.System, folder.FullName, new Random(1), typeof(Echo));
        var port = ServerPort.Open(server, 0).Result;
        var echo = OpenEcho();
        using var bare = new ClientWebSocket();
        bare.ConnectAsync(new(echo.Urls.First().Replace("http", "ws")), default).Wait();

        var loop = new Loop(TimeProvider.System);
        var client = NetworkClient.Make(loop, new WebSocketFactory());
        NetworkClient.Introduce(client, server, 1, $"ws://127.0.0.1:{port.Address.Port}");
        // Blocking here would stop the very frames that bring the task to its end.
        void Await(Task task)
        {
            while (!task.IsCompleted) loop.Frame();
        }
        Await(client.Get<QvServerFacade>().ConnectToMain());

        var commands = client.Get<QvCommandServer>();
        byte[] message = new byte[200];
        var (ours, theirs) = watch.Compare(
            () => Await(commands.SendCommandAndWait<OnSaid>(new Say { word = "hello" }, default)),
            () =>
            {
                bare.SendAsync(message, WebSocketMessageType.Binary, true, default).Wait();
                bare.ReceiveAsync(message, default).Wait();
            });

        client.Dispose();
        // From here no more frames run, so a continuation posted to the loop's context would wait
        // forever while this thread blocks below.
        SynchronizationContext.SetSynchronizationContext(null);
        Task.WaitAll(port.DisposeAsync().AsTask(), echo.DisposeAsync().AsTask());
        folder.Delete(true);
        // The watch gives nanoseconds: 250,000 become 0.25 ms.
        return (ours / 1e6, theirs / 1e6);
    }

    static WebApplication OpenEcho()
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        // Port 0 lets the system pick a free one, which Take reads from Urls. The bare socket is
        // still open at shutdown, so the timeout bounds that wait.
        builder.WebHost.UseShutdownTimeout(TimeSpan.FromSeconds(1)).ConfigureKestrel(options => options.Listen(IPAddress.Loopback, 0));
        var application = builder.Build();
        application.UseWebSockets();
        application.Run(async context =>
        {
            using var socket = await context.WebSockets.AcceptWebSocketAsync();
            byte[] buffer = new byte[1024];
            // A close message does not match the pattern and ends the loop.
            while (await socket.ReceiveAsync(buffer, context.RequestAborted) is { MessageType: WebSocketMessageType.Binary } part)
                await socket.SendAsync(buffer.AsMemory(0, part.Count), WebSocketMessageType.Binary, true, context.RequestAborted);
        });
        application.StartAsync().Wait();
        return application;
    }

    [CommandData(BackEnum.Game, "xserver.bench.say")]
    sealed class Say : IData
    {
        [DataName("word")] public string word = "";
    }

    [CommandData("xclient.bench.said")]
    sealed class OnSaid : IData
    {
        [DataName("word")] public string word = "";
    }

    sealed class Echo
    {
        [Answers]
        void Answer(Server.Host.Client client, Say say) => client.Send(new OnSaid { word = say.word });
    }
}
