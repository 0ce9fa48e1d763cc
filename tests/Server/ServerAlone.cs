/*
 * Runs a LocalServer in a temporary folder with itself as the clock, so the time it shows moves
 * only when a test says so. RunUntil and SleepUntil move the clock and step the running server;
 * StayOffUntil shuts it down and starts another on the same folder, so what was stored is kept.
 * Guests are clients wired straight to the CommandRouter, and each keeps the pushes it gets.
 * Guests and services belong to the server that ran when they were fetched, so fetch them again
 * after StayOffUntil.
 */
using System.Reflection;
using Halden.App.States;
using Halden.Net;
using Quillfen.Stratum.Data;
using Server.Host;

namespace Tests;

/// <summary>The server without any game, on a clock that the test sets. It can be switched off for a while.</summary>
sealed class ServerAlone : TimeProvider, IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("server");
    readonly Type[] features;
    DateTimeOffset now;
    LocalServer server;

    public ServerAlone(string time, params Type[] features)
    {
        this.features = features;
        now = DateTimeOffset.Parse(time);
        server = Start();
    }

    /// <summary>
    /// GetTimestamp counts in ticks, and elapsed times come out right only if the frequency says
    /// the same.
    /// </summary>
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => now.UtcTicks;
    public override DateTimeOffset GetUtcNow() => now;

    public T Get<T>() where T : notnull => server.Get<T>();

    /// <summary>Leaves out all but the last seconds.</summary>
    public void RunUntil(string time)
    {
        var end = DateTimeOffset.Parse(time);
        // For an end of 16:00:01 the clock jumps to 15:59:51, the loop steps at each second up to
        // 16:00:00, and SleepUntil takes the last step.
        if (now < end.AddSeconds(-10)) now = end.AddSeconds(-10);
        for (; now < end; now = now.AddSeconds(1)) server.Step();
        SleepUntil(time);
    }

    public void SleepUntil(string time)
    {
        now = DateTimeOffset.Parse(time);
        server.Step();
    }

    public void StayOffUntil(string time)
    {
        server.Dispose();
        now = DateTimeOffset.Parse(time);
        server = Start();
    }

    public Guest LogIn(long player)
    {
        var guest = Connect(player);
        guest.Ask(new StartGameCommand());
        return guest;
    }

    public Guest Connect(long player) => new(server, player);

    public void Dispose()
    {
        server.Dispose();
        folder.Delete(recursive: true);
    }

    LocalServer Start()
    {
        // The seed is the same at each start, which keeps the draws repeatable.
        var started = new LocalServer(this, folder.FullName, new Random(1), features) { Failed = error => Assert.Fail($"{error}") };
        Balance.SetStartMoney(started);
        // One step lets the server settle what fell due while it was off, before anybody signs in.
        started.Step();
        return started;
    }

    /// <summary>A connection that writes down what it hears.</summary>
    public sealed class Guest
    {
        readonly LocalServer server;
        readonly Client client;
        readonly List<QvMessage> heard = [];
        uint transactions;

        internal Guest(LocalServer server, long player)
        {
            this.server = server;
            var turns = server.Get<Turns>();
            client = new(new(player), "Game", server.Get<DataParser>(), turns, sent => heard.AddRange(sent.messages), () => { });
            turns.Run(() => server.Get<Clients>().Add(client));
        }

        /// <summary>The names of what was heard since the last question, without "xclient.".</summary>
        public string[] Heard => [.. heard.Select(message => message.cmd_id!["xclient.".Length..])];

        public T[] HeardOf<T>() where T : class =>
        [
            .. heard.Where(message => message.cmd_id == NameOf(typeof(T)))
                .Select(message => server.Get<DataParser>().ParseData<T>(message.args!)!),
        ];

        public void Forget() => heard.Clear();

        public void Ask(IData command) => Send(command, 0);

        public bool Commits(IData command)
        {
            // Numbers begin at 1, as Ask sends 0 for a command without a transaction. The verdict
            // is the last push.
            Send(command, ++transactions);
            return Heard[^1] == "transaction_commit";
        }

        void Send(IData command, uint transaction)
        {
            // Forgetting first makes Heard cover just this command and what comes after it.
            Forget();
            var args = server.Get<DataParser>().SerializeNested(command);
            server.Get<CommandRouter>().Receive(client, new() { cmd_id = NameOf(command.GetType()), args = args, transaction_id = transaction });
        }

        static string NameOf(Type command) => command.GetCustomAttribute<CommandDataAttribute>()!.Name;
    }
}
