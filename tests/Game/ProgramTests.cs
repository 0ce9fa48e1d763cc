/*
 * Runs the built program as a process of its own, as server, as game or with a wrong command line,
 * and judges it by its exit code, its error output, its log and its files. XDG_DATA_HOME points
 * most of these processes to a temporary folder, so that servers keep their data there. FreePort
 * finds each server a port, Connect waits until one listens, and Signal ends one from outside.
 * Some tests put a listener of their own in the server's place to see how the program deals with a
 * stranger or a failing server. Waits have a limit, and processes that outlast it are killed.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using Server.Host;
using Server.Ports;

namespace Tests;

public class ProgramTests
{
    /// <summary>At the end of a desktop session the system tells it to all programs.</summary>
    [Theory, InlineData("--serve"), InlineData("--serve", "--until-left")]
    public async Task A_server_ends_when_it_is_told_to_although_a_player_is_there(params string[] mode)
    {
        if (OperatingSystem.IsWindows()) return; // There are no such signals.
        var folder = Directory.CreateTempSubdirectory("server");
        int port = FreePort();
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), [.. mode, "--server", $"http://127.0.0.1:{port}/"]);
        start.Environment["XDG_DATA_HOME"] = folder.FullName;
        using var server = Process.Start(start)!;
        try
        {
            // The connection stays open until the end of the block, so the server has a player
            // while it is told to end.
            using var player = await Connect(port);
            // Not the signal of Ctrl+C: all that a script starts in the background ignores that one.
            Signal(server, "TERM");
            Assert.True(server.WaitForExit(10_000));
            Assert.Equal(0, server.ExitCode);
        }
        finally
        {
            // Runs after a failed check too. Killing a process that has already ended does no
            // harm, and waiting for its end keeps it from using the folder while that is deleted.
            server.Kill();
            server.WaitForExit();
            folder.Delete(recursive: true);
        }
    }

    [Fact]
    public async Task Of_two_servers_that_start_at_once_one_stays_and_the_new_database_is_whole()
    {
        var folder = Directory.CreateTempSubdirectory("twins");
        // Both get the same port and the same folder, so they compete for the database as well as
        // for the address.
        string[] arguments = ["--serve", "--until-left", "--server", $"http://127.0.0.1:{FreePort()}/"];
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), arguments)
        {
            RedirectStandardError = true,
            Environment = { ["XDG_DATA_HOME"] = folder.FullName },
        };
        Process[] twins = [Process.Start(start)!, Process.Start(start)!];
        try
        {
            // The server that stays would not end while the test looks, so waiting for both would
            // hang. The first one to end must be the one that gave way.
            await Task.WhenAny(twins.Select(twin => twin.WaitForExitAsync()));
            var late = Assert.Single(twins, twin => twin.HasExited);
            // Giving way to a twin is no error worth a message, but the exit code still tells it
            // from a server that ran.
            Assert.Equal("", await late.StandardError.ReadToEndAsync());
            Assert.Equal(1, late.ExitCode);
            Assert.Empty(folder.GetFiles("damage*", SearchOption.AllDirectories));
        }
        finally
        {
            foreach (var twin in twins)
            {
                twin.Kill();
                twin.WaitForExit();
            }
            folder.Delete(recursive: true);
        }
    }

    /// <summary>
    /// Exit code 0 goes with an answer on the standard output, 2 with a single line on the error
    /// output. "localhost:8121" is the tricky address: it parses as a URI with the scheme
    /// "localhost", so parsing alone would let it pass. In "--data --verbose" the second switch
    /// must not be taken for the folder.
    /// </summary>
    [Theory]
    [InlineData("--help", 0, "--server ADDRESS")]
    [InlineData("--sever", 2, "Unknown switch \"--sever\"")]
    [InlineData("--server 127.0.0.1:8121", 2, "is not an address")]
    [InlineData("--server localhost:8121", 2, "is not an address")]
    [InlineData("--data --verbose", 2, "--data FOLDER")]
    [InlineData("--developer --server http://localhost:8100", 2, "ordinary server")]
    [InlineData("logs", 2, "logs FILE")]
    public void Help_and_a_wrong_command_line_start_no_game(string arguments, int exitCode, string answer)
    {
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), arguments)
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        using var program = Process.Start(start)!;
        // A wrong command line that started a game after all would run on. Killing the whole tree
        // takes along a server it may have started.
        if (!program.WaitForExit(20_000)) program.Kill(entireProcessTree: true);
        Assert.Equal(exitCode, program.ExitCode);
        // TrimEnd removes the last line break, which would otherwise count as a second, empty
        // line.
        if (exitCode == 0) Assert.Contains(answer, program.StandardOutput.ReadToEnd());
        else Assert.Contains(answer, Assert.Single(program.StandardError.ReadToEnd().TrimEnd().Split('\n')));
    }

    [Theory]
    [InlineData(false, "There is no display")]
    [InlineData(true, "no OpenGL 3.3")]
    public void What_a_window_lacks_is_said_in_one_line(bool hasDisplay, string answer)
    {
        if (!OperatingSystem.IsLinux()) return;
        var folder = Directory.CreateTempSubdirectory("blind");
        // Without a screen DISPLAY becomes null, which leaves it out of the program's environment.
        // With one, the Mesa variable makes the driver report OpenGL 2.1, so the window fails at
        // the next step.
        using (var screen = hasDisplay ? new XServer() : null)
        {
            // No server is started for one that is elsewhere.
            var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), ["--data", folder.FullName, "--server", "http://192.0.2.1/"])
            {
                RedirectStandardError = true,
                Environment = { ["DISPLAY"] = screen?.Display, ["MESA_GL_VERSION_OVERRIDE"] = "2.1" },
            };
            using var program = Process.Start(start)!;
            if (!program.WaitForExit(30_000)) program.Kill(entireProcessTree: true);
            Assert.Contains(answer, Assert.Single(program.StandardError.ReadToEnd().TrimEnd().Split('\n')));
            Assert.Equal(1, program.ExitCode);
        }
        folder.Delete(recursive: true);
    }

    [Theory]
    [InlineData("server.lock", "it is a folder")]
    [InlineData("server.db-wal", "it is a folder")]
    [InlineData("server.db", "a newer version has written it")]
    public void The_fatal_window_names_the_file_that_keeps_the_server_from_starting(string name, string obstacle)
    {
        if (!OperatingSystem.IsLinux()) return;
        var home = Directory.CreateTempSubdirectory("obstacle");
        int port = FreePort();
        string player = Path.Combine(home.FullName, "player"), log = Path.Combine(player, "game.log");
        // The name has to match the folder that the server picks for this port, or the obstacle
        // would lie where nobody looks.
        var server = home.CreateSubdirectory($"Brindle server {port}");
        // Opening the database creates its files in all three cases, and the block closes it
        // before the game's server needs it. The step 99 then stands for a version that this
        // program does not know.
        using (var database = new Database(new(server.FullName), new()))
            if (obstacle.Contains("newer")) database.Execute("insert into steps values ('players', 99)");
        string file = Path.Combine(server.FullName, name);
        // A folder where the server wants to open a file cannot be opened as one.
        if (obstacle.Contains("folder")) Directory.CreateDirectory(file);

        using (var screen = new XServer())
        {
            var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), ["--data", player, "--server", $"http://127.0.0.1:{port}"])
            {
                RedirectStandardError = true,
                Environment = { ["DISPLAY"] = screen.Display, ["XDG_DATA_HOME"] = home.FullName },
            };
            using var game = Process.Start(start)!;
            // The log line tells that the fatal window has been asked for. By then the reasons
            // must have been written to the error output.
            Assert.True(SpinWait.SpinUntil(() => File.Exists(log) && File.ReadAllText(log).Contains("Oops TryShowWindow"), 60_000));
            // The whole tree has to go: a server that inherited the error output would keep it
            // open, and ReadToEnd below would not return.
            game.Kill(entireProcessTree: true);
            string[] lines = game.StandardError.ReadToEnd().Split('\n');
            Assert.Contains(lines, line => line.StartsWith("The server cannot run: ") && line.Contains(file));
            // The second line begins with the path itself, so the player learns which file to look
            // at.
            Assert.Contains(lines, line => line.StartsWith($"{file} cannot be "));
        }
        home.Delete(recursive: true);
    }

    [Fact]
    public async Task The_game_starts_its_server_by_any_command_and_on_a_Persian_system()
    {
        if (!OperatingSystem.IsLinux()) return;
        var folder = Directory.CreateTempSubdirectory("persian");
        var address = new Uri($"http://127.0.0.1:{FreePort()}/");
        string program = Path.Combine(AppContext.BaseDirectory, "Game.dll");
        // Started through dotnet, the running program is dotnet and not Game, so the game cannot
        // simply start its own executable again for the server.
        var start = new ProcessStartInfo("dotnet", [program, "--data", Path.Combine(folder.FullName, "player"), "--server", $"{address}"])
        {
            RedirectStandardError = true, // Without a display the game ends at once, but its server is already on its way.
            Environment = { ["DISPLAY"] = null, ["WAYLAND_DISPLAY"] = null, ["LC_ALL"] = "fa_IR.UTF-8", ["XDG_DATA_HOME"] = folder.FullName },
        };
        using var game = Process.Start(start)!;
        await game.WaitForExitAsync();
        var server = new ServerProcess(address, isDeveloperMode: false);
        // Asks up to a hundred times with a tenth of a second between, since the server may still
        // be starting after the game has ended.
        for (int i = 0; i < 100 && !await server.IsAnothers(); i++) await Task.Delay(100);
        Assert.True(await server.IsAnothers()); // Its key lies in the other folder.

        // A Persian system counts years by another calendar, while DateTime.Year is Gregorian. The
        // log must begin with the latter.
        Assert.StartsWith($"{DateTime.Today.Year}-", File.ReadAllText(Path.Combine(folder.FullName, "player/game.log")));
        folder.Delete(recursive: true); // The server ends soon after this process, which has visited it.
    }

    [Theory, InlineData("--serve", "Brindle server PORT"), InlineData("--developer", "Brindle developer server PORT")]
    public async Task A_port_that_is_taken_gives_one_line_and_hears_no_login(string mode, string otherFolder)
    {
        var folder = Directory.CreateTempSubdirectory("taken");
        // Port 0 lets the system choose, and the listener holds the port for the whole test, so
        // the program finds it taken.
        using var stranger = new TcpListener(IPAddress.Loopback, 0);
        stranger.Start();
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), [mode, "--server", $"http://{stranger.LocalEndpoint}"])
        {
            RedirectStandardError = true,
            Environment = { ["XDG_DATA_HOME"] = folder.FullName },
        };
        using var program = Process.Start(start)!;
        // The stranger answers every request with a friendly 200, so a successful status alone
        // must not pass for a Brindle server. The task runs beside the test until the listener is
        // closed.
        _ = Task.Run(async () =>
        {
            while (true)
            {
                using var caller = await stranger.AcceptSocketAsync();
                // Zero bytes mean that the caller has hung up without a request, which needs no
                // answer.
                if (await caller.ReceiveAsync(new byte[4096]) > 0) await caller.SendAsync("HTTP/1.0 200 OK\r\n\r\nHello"u8.ToArray());
            }
        });
        if (!program.WaitForExit(30_000)) program.Kill(entireProcessTree: true);
        string answer = Assert.Single((await program.StandardError.ReadToEndAsync()).TrimEnd().Split('\n'));
        Assert.Contains("is taken by another program", answer);
        // The message is expected to hold the word PORT itself, not the number.
        Assert.Contains(otherFolder, answer);
        Assert.Equal(1, program.ExitCode);
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task A_game_without_a_connection_keeps_visiting_its_server_even_after_a_visit_has_failed()
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        // Limits the whole test: if a visit does not come, accepting is cancelled after a minute
        // instead of waiting for ever.
        using var playing = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        // Not awaited here, because the visits have to go on while the loop below plays the
        // server.
        var visiting = new ServerProcess(new($"http://{server.LocalEndpoint}"), isDeveloperMode: false).KeepAlive(playing.Token);
        // The first visit gets an error and a closed connection. That a second one arrives at all
        // is the proof.
        for (int visit = 0; visit < 2; visit++)
        {
            using var visitor = await server.AcceptSocketAsync(playing.Token);
            Assert.NotEqual(0, await visitor.ReceiveAsync(new byte[4096]));
            await visitor.SendAsync("HTTP/1.0 500 Busy\r\n\r\n"u8.ToArray());
        }
        playing.Cancel();
        // Cancelling is the way to end the visits, and it shows as this exception. A task that had
        // died of the failed visit would throw another one.
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => visiting);
    }

    /// <summary>As soon as the server listens.</summary>
    static async Task<ClientWebSocket> Connect(int port)
    {
        // Up to 300 further tries, a tenth of a second apart, give the server about half a minute.
        // At 0 the filter no longer matches, and the last exception reaches the test.
        for (int left = 300; ; left--)
        {
            // A socket that has failed to connect cannot be used again, so each try takes a new
            // one. It goes without a proxy, which could not reach this computer's own address.
            var socket = new ClientWebSocket { Options = { Proxy = null } };
            try
            {
                await socket.ConnectAsync(new($"ws://127.0.0.1:{port}/"), default);
                return socket;
            }
            catch (WebSocketException) when (left > 0)
            {
                socket.Dispose();
                await Task.Delay(100);
            }
        }
    }

    /// <summary>By the shell, since a small system has no program for it.</summary>
    internal static void Signal(Process program, string signal)
    {
        using var shell = Process.Start("sh", ["-c", $"kill -{signal} {program.Id}"]);
        shell.WaitForExit();
        // The shell returns the result of kill, so a signal that could not be sent fails the test
        // here and not in a later wait.
        Assert.Equal(0, shell.ExitCode);
    }

    internal static int FreePort()
    {
        // The system picks a free port for 0. The listener closes on return so that the program
        // can take the port, which is therefore not reserved: use it soon.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
