/*
 * Follows connections through silence, cuts, resuming, leaving and being replaced, mostly on the
 * simulated clock of `Joined`. Each test makes clients, disturbs the server or the sockets, lets
 * time pass with `game.Run` and then reads the state of `Main`. The times are chosen just before
 * and just after a limit, so a changed timeout shows up here. Tasks are awaited only after `Run`
 * has given them the time to finish, since nothing else moves the clock.
 */
using Engine;
using Halden.App;
using Halden.Net;
using Quillfen.Network.Connection;
using Quillfen.Network.Fronts;
using Quillfen.Network.Packages;
using Server.Host;
using Server.Links;

namespace Tests;

/// <summary>What becomes of a connection, whatever happens to it.</summary>
public class LostConnectionTests
{
    static QvServerFacade Facade(Scope client) => client.Get<QvServerFacade>();

    /// <summary>
    /// After 24 seconds of silence the client still counts as connected, after 26 it waits to
    /// reconnect, so its limit lies between. A new client that meets the silent server isn't left
    /// hanging either: within 30 seconds its attempt ends with a reason, where null would mean
    /// success.
    /// </summary>
    [Fact]
    public async Task A_server_that_falls_silent_is_left_and_found_again()
    {
        using var game = new Joined();
        var main = Facade(game.Connect(1)).Main;
        game.IsServerAsleep = true;
        game.Run(24);
        Assert.True(main.IsConnected);
        game.Run(2);
        Assert.Equal(SystemConnectionState.WaitReconnect, main.State);

        game.IsServerAsleep = false;
        var resuming = main.Reconnect();
        game.Run(.5);
        Assert.True(await resuming);

        game.IsServerAsleep = true;
        var connecting = Facade(game.Add(2)).ConnectToMain();
        game.Run(30);
        Assert.NotEmpty((await connecting)!);
    }

    /// <summary>
    /// Both connections are cut at the same moment. One asks to resume after 19 seconds and
    /// succeeds; the other doesn't ask and is given up by the time 21 seconds have passed.
    /// </summary>
    [Fact]
    public async Task A_connection_can_be_resumed_for_a_while_and_only_at_the_server_that_knows_it()
    {
        using var game = new Joined();
        QvMultiServer late = Facade(game.Connect(1)).Main, early = Facade(game.Connect(2)).Main;
        game.Sockets.Server = null;
        game.Sockets.Cut();
        game.Run(19);
        Assert.Equal(SystemConnectionState.WaitReconnect, early.State);
        game.Sockets.Server = game.Server;
        var resuming = early.Reconnect();
        game.Run(2);
        Assert.True(await resuming);
        Assert.Equal(SystemConnectionState.Disconnected, late.State);

        string folder = Directory.CreateTempSubdirectory().FullName;
        using (var other = new LocalServer(game, folder, new Random(1)))
        {
            game.Sockets.Server = other;
            game.Sockets.Cut();
            game.Run();
            resuming = early.Reconnect();
            // `game.Run` steps only the game's own server, so the other one has to be stepped by
            // hand. It shares the clock but has no record of this connection, and the refusal
            // makes the client give up instead of waiting on.
            for (int frames = 0; frames < 10; frames++)
            {
                other.Step();
                game.Run();
            }
            Assert.False(await resuming);
            Assert.Equal(SystemConnectionState.Disconnected, early.State);
        }
        // Comes after the block, so that the server is disposed before its files go.
        Directory.Delete(folder, true);
    }

    [Fact]
    public void A_client_that_leaves_says_so_to_each_back()
    {
        using var game = new Joined();
        var sent = new List<byte[]>();
        game.Between = sockets => new Tap(sockets, sent.Add, static message => message);
        var client = game.Connect(1);
        // Drops what was sent while connecting, so that only the farewells are counted. They go
        // out within the call itself, as no frame follows. Channels 1 to 4 must appear once each,
        // one for each back.
        sent.Clear();
        Facade(client).DisconnectFromMain();
        var packages = sent.ConvertAll(package => WPackageToBinarySerializer.DeserealizeFromBinary(package));
        Assert.Equal([1, 2, 3, 4], packages.Select(package => (int)package.channelId).Order());
        Assert.All(packages, package => Assert.IsType<FrontDisconnectMessage>(QvProtocol.CreateMapper().Deserialize(package)));
    }

    /// <summary>
    /// The scheme comes from the settings and replaces that of the host. A port is left out if it
    /// is the default of the host's own scheme: 80 goes with http but stays with https.
    /// </summary>
    [Theory]
    [InlineData("http://arena:80", "wss", "wss://arena")]
    [InlineData("arena:8080", "wss", "wss://arena:8080")]
    [InlineData("https://arena:80", "wss", "wss://arena:80")]
    [InlineData("arena:81", "ws", "ws://arena:81")]
    public void A_match_is_sought_where_its_server_says(string host, string scheme, string front)
    {
        using var game = new Joined();
        var tap = new Tap(game.Sockets, static _ => { }, static message => message);
        // The same tap is returned whatever is asked, which lets the test read the address from it
        // afterwards.
        game.Between = _ => tap;
        var client = game.Add(1);
        client.Get<GameSettings>().connectionSettings.combatScheme = scheme;
        Facade(client).ConnectToCombat(host, "lobby-1", "key");
        Assert.Equal($"{front}/websocket//", tap.Address!.OriginalString);
    }

    /// <summary>
    /// `older` and `newer` are separate clients of player 1. Two entries remain in `Clients`: the
    /// newer one and player 2.
    /// </summary>
    [Fact]
    public void Who_connects_again_elsewhere_ends_the_older_connection_and_no_other()
    {
        using var game = new Joined();
        QvMultiServer older = Facade(game.Connect(1)).Main, other = Facade(game.Connect(2)).Main, newer = Facade(game.Connect(1)).Main;
        game.Run(1);
        Assert.Equal((SystemConnectionState.Disconnected, true, true), (older.State, other.IsConnected, newer.IsConnected));
        Assert.Equal(2, game.Server.Get<Clients>().All.Count);
    }

    [Fact]
    public void The_player_hears_that_somebody_has_connected_elsewhere()
    {
        var folder = Directory.CreateTempSubdirectory();
        using (var game = SignedIn.Enter(folder.FullName, 1001))
        {
            // A bare client on the loop of the full game, but with sockets of its own to the same
            // server. It uses the same player, 1001, so its connection pushes out that of the
            // game, whose window must then tell the player.
            using var elsewhere = NetworkClient.Make(game.App.Loop, new MemorySockets { Server = game.Server });
            NetworkClient.Introduce(elsewhere, game.Server!, 1001, "ws://memory");
            NetworkClient.Connect(elsewhere, game.Run);
            game.Run(1);
            Assert.Contains("another window", game.See("descLabel").Get<Text>()!.Value);
            Assert.True(Facade(elsewhere).IsMainConnected);
        }
        folder.Delete(true);
    }
}
