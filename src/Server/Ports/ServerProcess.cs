using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Engine;
using Server.Host;

namespace Server.Ports;

/// <summary>The local server as a process of its own, which all games on this machine share.</summary>
/// <param name="isDeveloperMode">Such a server has a port and players of its own.</param>
public sealed class ServerProcess(Uri address, bool isDeveloperMode)
{
    /// <summary>The process ends with this code when its database does not fit this version of the game.</summary>
    public const int UnfitCode = 3;

    /// <summary>Where the game looks for its local server.</summary>
    public static readonly Uri Address = new("http://127.0.0.1:8100");

    static readonly Uri developerAddress = new("http://127.0.0.1:8101");
    static readonly TimeSpan life = TimeSpan.FromSeconds(10), patience = TimeSpan.FromMinutes(1), farewell = TimeSpan.FromSeconds(3);
    Process? started;

    public Uri Uri => address;

    /// <summary>Where the server keeps its players and its log.</summary>
    public string Folder => IsAtUsualAddress ? PlayerFolder.UsualPlace(NameOf(isDeveloperMode)) : FolderAt($"{address.Port}", isDeveloperMode);

    string LockFile => Path.Combine(Folder, "server.lock");

    bool IsAtUsualAddress => address == AddressFor(isDeveloperMode);

    public static Uri AddressFor(bool isDeveloperMode) => isDeveloperMode ? developerAddress : Address;

    /// <summary>Each port that a player names has a game of its own, which is kept there.</summary>
    public static string FolderAt(string port, bool isDeveloperMode = false) => PlayerFolder.UsualPlace($"{NameOf(isDeveloperMode)} {port}");

    /// <summary>This process is the server until it is stopped.</summary>
    /// <param name="untilLeft">A game has started it, so it ends some time after the last client has left.</param>
    /// <exception cref="PortTakenException"/>
    public async Task Run(bool untilLeft)
    {
        var build = OwnProgram.LastBuild;
        await using var turn = await TakeFolder();
        using var server = new LocalServer(TimeProvider.System, Folder, Random.Shared);
        server.Get<DeveloperMode>().IsOn = isDeveloperMode;
        await using var port = await ServerPort.Open(server, address.Port);
        if (untilLeft)
        {
            // Ctrl+C in a game's terminal and its closing reach the server that it has started, too; matches may still go on there.
            using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, signal => signal.Cancel = true);
            // The end of the desktop's session is another matter: the system soon kills whoever is still there.
            using var ending = new CancellationTokenSource();
            using var termination = PosixSignalRegistration.Create(PosixSignal.SIGTERM, signal =>
            {
                signal.Cancel = true;
                ending.Cancel();
            });
            await port.WaitUntilLeft(life, isOutdated: () => OwnProgram.LastBuild != build, ending.Token);
        }
        else
        {
            Console.WriteLine($"The server listens at {address}");
            await port.WaitUntilStopped();
        }
    }

    /// <summary>
    /// Lets only one server at a time open the database. Another one that holds the folder is about to listen, or about to end.
    /// </summary>
    async Task<FileStream> TakeFolder()
    {
        PlayerFolder.MakeFolder(Folder);
        for (var waiting = Stopwatch.StartNew(); ; await Task.Delay(50))
        {
            try
            {
                return File.Open(LockFile, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
            }
            catch (IOException) when (File.Exists(LockFile) && waiting.Elapsed < patience)
            {
                if (Listens()) throw new PortTakenException(address.Port, isDeveloperMode);
            }
        }
    }

    /// <summary>Starts a server on this machine unless one listens there already or is about to.</summary>
    /// <exception cref="PortTakenException">What listens there is not our server.</exception>
    public async Task Start()
    {
        if (!address.IsLoopback || await IsAnswered()) return;
        if (started is not { HasExited: false })
        {
            List<string> arguments = ["--serve", "--until-left", "--server", $"{address}"];
            if (isDeveloperMode) arguments.Add("--developer");
            started = Process.Start(OwnProgram.Beside(arguments));
        }
    }

    /// <summary>The same; then lets the game go on until the server listens, or has had time enough.</summary>
    public async Task Prepare(CancellationToken token)
    {
        if (!address.IsLoopback) return;
        if (!Listens()) await Start();
        var waiting = Stopwatch.StartNew();
        await Wait.Until(() => Listens() || started is { HasExited: true } || waiting.Elapsed > patience, token);
        if (!await IsAnswered() && FindObstacle() is { } obstacle) throw obstacle;
        token.ThrowIfCancellationRequested();
    }

    /// <summary>
    /// Visits the server now and then, so that it does not end under a game that has no connection at the moment,
    /// as while a new player chooses his account. To be begun beside the game's thread, which may stand still.
    /// </summary>
    public async Task KeepAlive(CancellationToken token)
    {
        while (address.IsLoopback)
        {
            await Greeting.IsAnsweredAt(address, serverFolder: null);
            await Task.Delay(life / 4, token);
        }
    }

    /// <summary>Whether another user of this machine has started the server that answers at an address which the player has named.</summary>
    public async Task<bool> IsAnothers() => address.IsLoopback && !IsAtUsualAddress
        && !await Greeting.IsAnsweredAt(address, Folder) && await Greeting.IsAnsweredAt(address, serverFolder: null);

    /// <summary>What keeps a server on this machine from running or from saving; null when it is no file.</summary>
    public BlockedFileException? FindObstacle()
    {
        if (!address.IsLoopback) return null;
        if (started is { HasExited: true, ExitCode: UnfitCode })
            return new(Database.FileIn(Folder), isWritten: false, new InvalidDataException("The server can't use it.")) { IsUnfit = true };
        string[] files = [LockFile, Path.Combine(Folder, ServerFolder.KeyFile)];
        return files.Select(file => PlayerFolder.FindObstacle(file, isWritten: false))
            // A running server keeps others from its lock too, but then it is not the system that denies them the file.
            .FirstOrDefault(obstacle => obstacle is { InnerException: UnauthorizedAccessException }) ?? Database.FindObstacle(Folder);
    }

    /// <summary>Whether our server listens. One that is about to end does so for a moment longer, but answers no more.</summary>
    /// <exception cref="PortTakenException">Something else goes on listening there.</exception>
    async Task<bool> IsAnswered()
    {
        for (var waiting = Stopwatch.StartNew(); Listens(); await Task.Delay(100))
        {
            // Where the player has named no server, it has to be his own; one that he has named may keep its files anywhere.
            if (await Greeting.IsAnsweredAt(address, IsAtUsualAddress ? Folder : null)) return true;
            if (waiting.Elapsed > farewell) throw FindObstacle() as IOException ?? new PortTakenException(address.Port, isDeveloperMode);
        }
        return false;
    }

    static string NameOf(bool isDeveloperMode) => isDeveloperMode ? "Brindle developer server" : "Brindle server";

    /// <summary>An open port answers at once. A closed one would hold up the game on Windows, which tries it for two seconds.</summary>
    bool Listens()
    {
        var answerTime = TimeSpan.FromMilliseconds(50);
        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { Blocking = false };
        try
        {
            socket.Connect(IPAddress.Loopback, address.Port);
            return true;
        }
        catch (SocketException answer) when (answer.SocketErrorCode == SocketError.WouldBlock)
        {
            return socket.Poll(answerTime, SelectMode.SelectWrite)
                && socket.GetSocketOption(SocketOptionLevel.Socket, SocketOptionName.Error) is 0;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
