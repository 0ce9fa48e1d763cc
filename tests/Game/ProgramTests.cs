using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Server.Ports;

namespace Tests;

public class ProgramTests
{
    const string battleButton = "270 790";

    [Fact]
    public async Task The_program_shows_its_menu_and_takes_a_click_between_two_frames()
    {
        if (!OperatingSystem.IsLinux()) return; // Only there is a screen that nobody sees.
        var folder = Directory.CreateTempSubdirectory("screen");
        // It picks a free number, keeps its picture in a file and ends with its last window.
        string[] arguments = ["-displayfd", "1", "-terminate", "-screen", "0", "540x960x24", "-fbdir", folder.FullName];
        using var screen = Process.Start(new ProcessStartInfo("Xvfb", arguments) { RedirectStandardOutput = true })!;
        string display = $":{screen.StandardOutput.ReadLine()}";
        using (var game = new GameProcess(FreePort(), display, (540, 960), "--skip-lessons"))
        {
            await Task.Run(() => game.Await("=== MAIN MENU STATE ===")).WaitAsync(TimeSpan.FromMinutes(1));
            await Task.Delay(1000);
            Assert.InRange(Colours(File.ReadAllBytes(Path.Combine(folder.FullName, "Xvfb_screen0"))), 5000, int.MaxValue);

            Run("kill", $"-STOP {game.Process.Id}");
            Run("env", $"DISPLAY={display} xdotool mousemove {battleButton} click 1");
            Run("kill", $"-CONT {game.Process.Id}");
            await Task.Run(() => game.Await("=== FIND MATCH STATE ===")).WaitAsync(TimeSpan.FromSeconds(20));
        }
        Assert.True(screen.WaitForExit(10_000));
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task A_server_of_its_own_ends_when_it_is_told_to()
    {
        if (OperatingSystem.IsWindows()) return; // There are no such signals.
        var folder = Directory.CreateTempSubdirectory("server");
        string[] arguments = ["--serve", "--server", $"http://127.0.0.1:{FreePort()}/"];
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), arguments) { RedirectStandardOutput = true };
        start.Environment["XDG_DATA_HOME"] = folder.FullName;
        using var server = Process.Start(start)!;
        try
        {
            Assert.StartsWith("The server listens", await server.StandardOutput.ReadLineAsync());
            Process.Start("kill", ["-INT", $"{server.Id}"]).Dispose();
            Assert.True(server.WaitForExit(10_000));
            Assert.Equal(0, server.ExitCode);
        }
        finally
        {
            server.Kill();
            server.WaitForExit();
            folder.Delete(recursive: true);
        }
    }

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
        if (!program.WaitForExit(20_000)) program.Kill(entireProcessTree: true);
        Assert.Equal(exitCode, program.ExitCode);
        if (exitCode == 0) Assert.Contains(answer, program.StandardOutput.ReadToEnd());
        else Assert.Contains(answer, Assert.Single(program.StandardError.ReadToEnd().TrimEnd().Split('\n')));
    }

    [Theory, InlineData("--serve"), InlineData("--verbose")]
    public async Task A_port_that_is_taken_gives_one_line_and_hears_no_login(string mode)
    {
        var folder = Directory.CreateTempSubdirectory("taken");
        using var stranger = new TcpListener(IPAddress.Loopback, 0);
        stranger.Start();
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), [mode, "--server", $"http://{stranger.LocalEndpoint}"])
        {
            RedirectStandardError = true,
            Environment = { ["XDG_DATA_HOME"] = folder.FullName },
        };
        using var program = Process.Start(start)!;
        _ = Task.Run(async () =>
        {
            while (true)
            {
                using var caller = await stranger.AcceptSocketAsync();
                if (await caller.ReceiveAsync(new byte[4096]) > 0) await caller.SendAsync("HTTP/1.0 200 OK\r\n\r\nHello"u8.ToArray());
            }
        });
        if (!program.WaitForExit(30_000)) program.Kill(entireProcessTree: true);
        Assert.Contains("is taken by another program", Assert.Single((await program.StandardError.ReadToEndAsync()).TrimEnd().Split('\n')));
        Assert.Equal(1, program.ExitCode);
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task A_game_without_a_connection_keeps_visiting_its_server_even_after_a_visit_has_failed()
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        using var playing = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        var visiting = new ServerProcess(new($"http://{server.LocalEndpoint}"), isDeveloperMode: false).KeepAlive(playing.Token);
        for (int visit = 0; visit < 2; visit++)
        {
            using var visitor = await server.AcceptSocketAsync(playing.Token);
            Assert.NotEqual(0, await visitor.ReceiveAsync(new byte[4096]));
            await visitor.SendAsync("HTTP/1.0 500 Busy\r\n\r\n"u8.ToArray());
        }
        playing.Cancel();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => visiting);
    }

    static void Run(string program, string arguments)
    {
        using var process = Process.Start(program, arguments);
        process.WaitForExit();
        Assert.Equal(0, process.ExitCode);
    }

    static int FreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    /// <summary>How many colours a picture of the X server has. Its pixels follow a header and a table of colours.</summary>
    static int Colours(byte[] picture)
    {
        int Header(int index) => BinaryPrimitives.ReadInt32BigEndian(picture.AsSpan(4 * index));
        const int size = 0, colours = 19, bytesOfColour = 12;
        var pixels = MemoryMarshal.Cast<byte, int>(picture.AsSpan(Header(size) + bytesOfColour * Header(colours)));
        return pixels.ToArray().Distinct().Count();
    }
}
