using Engine;
using Halden.SignIn;
using Halden.Ui.Splash;
using Quillfen.Kinlay.Backend;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.Logging;
using Server.Host;

namespace Tests;

/// <summary>The whole client signs in at the local account service.</summary>
public sealed class KinlayConnectTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("sign-in");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void The_first_start_asks_for_consent_and_the_second_asks_nothing()
    {
        long player;
        var said = new List<string>();
        using (var start = new Start(folder))
        {
            start.Game.App.System.Opener = address => said.Add($"opened {address}");
            EngineConsole.Received += Listen;
            start.Connect();
            start.Game.Click("negativeButton");
            start.Game.Click("positiveButton");
            Assert.Equal(["opened http://server.local/agreement", "opened http://server.local/privacy"], said.Where(line => line.StartsWith("opened")));
            Assert.False(start.Get<MarloGdprHelper>().IsGdprAccepted);
            start.Game.Click("neutralButton");
            start.Game.Run(1);
            start.Game.Click("guestLogin");

            Assert.Null(start.Result!.error);
            Assert.Equal("server.local", start.Result!.staticHost);
            Assert.Equal("ws://server.local", start.Result!.data!.game!.host);
            player = start.Get<IKinlayConnect>().UserId;
            Assert.True(player > 0);
            EngineConsole.Received -= Listen;

            var device = start.Get<DeviceHelper>();
            string[] secrets = [start.Result!.authString!, device.DeviceId!, device.DeviceIdObfuscated, KinlaySettings.Config!.Guest.ClientToken!];
            Assert.DoesNotContain(said, line => secrets.Any(line.Contains));
            Assert.Contains(said, line => line.Contains($"User id: {player}"));
        }
        using (var start = new Start(folder))
        {
            start.Connect();
            Assert.Null(start.Result!.error);
            Assert.Equal(player, start.Get<IKinlayConnect>().UserId);
        }

        void Listen(string message, string stackTrace, ConsoleLineKind kind) => said.Add(message);
    }

    [Fact]
    public void Without_an_answer_about_consent_nothing_is_kept()
    {
        using (var start = new Start(folder))
        {
            start.Game.ExpectErrors("The consent check failed");
            start.Game.Link.Trouble = request => new(request, 503);
            Assert.Equal("Exception during auth", start.Connect()!.error);
        }
        using (var start = new Start(folder)) // The player leaves while the question is asked.
        {
            start.Connect();
            start.Game.See("neutralButton");
        }
        using (var start = new Start(folder))
        {
            Assert.False(start.Get<MarloGdprHelper>().IsGdprAccepted);
            Assert.False(start.Get<Preferences>().Has(KinlayConnect.providerSaveKey));
            start.Connect();
            start.Game.See("neutralButton");
        }
    }

    /// <summary>One run of the program, with the splash on the screen.</summary>
    sealed class Start : IDisposable
    {
        readonly LocalServer server;

        public Start(DirectoryInfo folder)
        {
            Game = new(player: new(Path.Combine(folder.FullName, "player")));
            Game.Link.Server = server = new(Game, Path.Combine(folder.FullName, "server"), new Random(1));
            Get<SplashPresenter>().LoadAndShowWindow(default).Forget();
        }

        public HeadlessGame Game { get; }
        public KinlayLoginResult? Result { get; private set; }

        public T Get<T>() where T : class => Game.App.Scope.Get<T>();

        /// <summary>Null while the player is asked something.</summary>
        public KinlayLoginResult? Connect()
        {
            Keep();
            Game.Run(1);
            return Result;
        }

        public void Dispose()
        {
            Game.Dispose();
            server.Dispose();
        }

        async void Keep() => Result = await Get<IKinlayConnect>().Connect();
    }
}
