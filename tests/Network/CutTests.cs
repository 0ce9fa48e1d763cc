/*
 * Sends numbered steps both ways between a real server and client over BadWire, and checks that
 * none is lost, repeated or swapped while the connection breaks 200 times. Each side expects the
 * number after the last one it received. The local Run drives the client's loop, reconnects it and
 * sends its steps, while the server's steps come from a schedule. Failures on either side gather
 * in one list, which ends Run and fails the test.
 */
using System.Diagnostics;
using Engine;
using Halden.Net;
using Quillfen.Network.Connection;
using Quillfen.Network.Sockets;
using Quillfen.Stratum.Data;
using Server.Host;
using Server.Ports;

namespace Tests;

[Collection(nameof(Alone))]
public class CutTests
{
    const int cuts = 200;

    // Such names are left out of the log.
    [CommandData(BackEnum.Game, "xserver.ping.step")]
    sealed class Step : IData
    {
        [DataName("number")] public int number;
    }

    [CommandData("xclient.pong.step")]
    sealed class OnStep : IData
    {
        [DataName("number")] public int number;
    }

    /// <summary>Follows the client's steps and takes its own.</summary>
    sealed class Steps
    {
        readonly IDisposable walking;

        public Steps(Schedule schedule, Clients clients) => walking = schedule.Every(TimeSpan.FromMilliseconds(2), () =>
        {
            // Raises Sent for each client it sends to, so the numbers are without gaps as long as
            // one client is connected.
            foreach (var client in clients.All) client.Send(new OnStep { number = ++Sent });
        });

        public int Received { get; private set; }
        public int Sent { get; private set; }

        public void Stop() => walking.Dispose();

        [Answers]
        void Follow(Step step)
        {
            Assert.Equal(Received + 1, step.number);
            Received = step.number;
        }
    }

    [Fact]
    public async Task Every_command_arrives_once_and_in_order_however_often_the_wire_breaks()
    {
        var folder = Directory.CreateTempSubdirectory("server");
        var failures = new List<Exception>();
        using var server = new LocalServer(TimeProvider.System, folder.FullName, new Random(1), typeof(Steps)) { Failed = failures.Add };
        var port = await ServerPort.Open(server, 0);
        using var wire = new BadWire(port.Address);
        var loop = new Loop(TimeProvider.System) { Failed = failures.Add };
        var client = NetworkClient.Make(loop, new WebSocketFactory());
        // Gives the client the port of the wire in place of the server's, so all its traffic can
        // be cut.
        NetworkClient.Introduce(client, server, 1, $"ws://127.0.0.1:{wire.Port}");

        int sent = 0, received = 0;
        var commands = client.Get<QvCommandServer>();
        commands.RegisterHandler<OnStep>(step =>
        {
            Assert.Equal(received + 1, step.number);
            received = step.number;
        });
        var steps = server.Get<Steps>();
        var main = client.Get<QvServerFacade>().Main;
        long memory = 0;
        Task attempt = client.Get<QvServerFacade>().ConnectToMain();

        void Run(Func<bool> done)
        {
            for (var time = Stopwatch.StartNew(); !done() && failures.Count == 0; Thread.Sleep(1))
            {
                Assert.True(time.Elapsed.TotalSeconds < 60, $"{wire.Cuts} cuts, {main.State}, {sent}/{steps.Received} up, {steps.Sent}/{received} down");
                loop.Frame();
                // Nothing is sent or retried while an attempt to connect is pending. Afterwards a
                // lost connection starts the next attempt, and otherwise one step goes out per
                // pass until the cuts are reached.
                if (!attempt.IsCompleted) continue;
                if (main.State == SystemConnectionState.WaitReconnect) attempt = main.Reconnect();
                else if (wire.Cuts < cuts) commands.SendCommandAndForget(new Step { number = ++sent });
                // Takes the starting value once, after 51 cuts, when buffers and caches have had
                // time to grow. Zero means that it is not taken yet.
                if (memory == 0 && wire.Cuts > cuts / 4) memory = GC.GetTotalMemory(true);
            }
            Assert.Empty(failures);
        }

        // The order matters: the first connection needs a whole wire, then it breaks until the
        // cuts are reached. After that it is mended and the server stops stepping, since otherwise
        // the two counts below would keep moving while the last steps arrive.
        Run(() => attempt.IsCompleted);
        wire.IsMended = false;
        Run(() => wire.Cuts >= cuts);
        wire.IsMended = true;
        steps.Stop();
        Run(() => steps.Received == sent && received == steps.Sent);
        // Allows growth of up to 1 MiB over the remaining cuts, so messages kept for resending
        // must be let go. Shrinking is fine.
        Assert.InRange(GC.GetTotalMemory(true) - memory, long.MinValue, 1 << 20);

        client.Dispose();
        SynchronizationContext.SetSynchronizationContext(null);
        await port.DisposeAsync();
        folder.Delete(true);
    }
}
