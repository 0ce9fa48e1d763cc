using Halden.Data;
using Halden.Data.Wallet;
using Halden.Guilds.Commands;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.TopBar;
using Server.Players;
using Xunit.Abstractions;

namespace Tests;

/// <summary>
/// Whatever a player does, nothing fails, he finds home again, and there he owns what the server says.
/// WILD_MINUTES and WILD_SEEDS make it a long run.
/// </summary>
public sealed class WildPlayTests(ITestOutputHelper output)
{
    const int roundsInLessons = 12;
    static readonly TimeSpan round = TimeSpan.FromSeconds(30);

    /// <summary>
    /// The game logs an error when its player backs out of a purchase or a sign-in, types a bad name, plays a card,
    /// joins, invites or cancels a search too late, chats too fast, ignores a lesson's soft hint or answers it when he has
    /// just left the match, or buys copies that no card needs any more, or a special offer that he has just paid for or that has
    /// just ended.
    /// </summary>
    static readonly string[] ownDoing =
    [
        "Failed to purchase", "with status 'Deferred'", "DuplicateTransaction", "authorization : Canceled", "LoginProviderCanceled",
        "Error message received The name", "Failed to create a guild", "The match is not running", "Step 'come_home' failed",
        "The player is in no guild", "Error! What to do?", "The messages come too fast",
        "The player is in a guild already", "Failed to join guild: Transaction failed", "There is no such guild",
        "Unhandled message: xclient.find.enemy", "Unhandled message: xclient.match.abort", "There is no such match",
        "The lesson asks for something else", "Buy failed with errorHttp Error", "is not on offer", "The player has no use for",
        "ready to send data: xserver.mission.cb", "ready to send data: xserver.unpause",
    ];

    /// <summary>What only a developer can bring about. An exception fails his run like any other.</summary>
    static readonly string[] cheatErrors =
    [
        // The console takes any input and offers each cheat at any time; the server refuses what does not fit.
        "is no amount", "widget is failed: Invalid value", "FogBehaviour not found", "Can't find a slots window", "Error message received",
        "isn't ready to send", // The console lies above the busy sign and the fatal window.
        "errorMocking payment with failure", "errorunknown error", // Answers of the mock payment dialog.
        "GDPR approval is required", "GDPRRequired", // The wipe key forgets the consent and quits, but a headless game goes on.
    ];

    /// <summary>The newcomer has all lessons before him, the pupil the later ones. All but newcomer and beginner are rich.</summary>
    public enum Who { Newcomer, Pupil, Beginner, Veteran, Champion, Developer }

    /// <summary>Every other run has a slow server.</summary>
    public static IEnumerable<object[]> Runs =>
        from seed in Setting("WILD_SEEDS", "1").Split(' ').Select(int.Parse)
        from who in Enum.GetValues<Who>()
        select new object[] { who, seed, (seed + (int)who) % 2 == 0 };

    [Theory, MemberData(nameof(Runs))]
    public void Wild_play_breaks_nothing(Who who, int seed, bool isServerSlow)
    {
        int rounds = (int)(TimeSpan.FromMinutes(int.Parse(Setting("WILD_MINUTES", "2"))) / round);
        using var game = Begin(who, seed);
        ExpectOwnDoing(game, who);
        if (isServerSlow) SlowDown(game, new(seed));
        var player = new WildPlayer(game, seed * 10 + (int)who);
        try
        {
            for (int played = 1; played <= rounds; played++)
            {
                WaysOut.Take(game, played + seed + 2 * (int)who);
                player.Play(round);

                // The whole way home leads through all lessons, and would leave none to be wild in.
                if (who == Who.Newcomer && played < Math.Min(rounds, roundsInLessons)) game.HeadHome(seconds: 15);
                else CheckWayHome(game, who);
            }
        }
        finally
        {
            output.WriteLine($"Reached {player.Seen.Count} of {Windows.All.Count} windows in {game.GetElapsedTime(0).TotalMinutes:0} minutes.");
            output.WriteLine($"Not reached: {Windows.All.Except(player.Seen).Names()}");
            output.WriteLine(player.Diary);
        }
    }

    static string Setting(string name, string usual) => Environment.GetEnvironmentVariable(name) ?? usual;

    static void CheckWayHome(HeadlessGame game, Who who)
    {
        game.GoHome();
        if (game.DifferencesFromServer().Length > 0) game.GoHome(); // A payment that he has put off may have arrived just now.
        // A cheat asks for a sync at any time, also while a chest that the sync holds is being opened.
        if (who != Who.Developer) game.AssertMirrorsServer();
        AssertCountersShowWallet(game);
        ExpectOwnDoing(game, who);
    }

    /// <summary>Rewards that fly into their counters need some seconds, above all in a wide window.</summary>
    static void AssertCountersShowWallet(HeadlessGame game)
    {
        const int longestFlight = 20;
        for (int second = 0; second < longestFlight && WrongCounters(game).Any(); second++) game.Run(1);
        Assert.Empty(WrongCounters(game));
    }

    static IEnumerable<string> WrongCounters(HeadlessGame game)
    {
        foreach (var widget in game.Root.GetBelow<WalletWidget>())
        {
            if (!widget.GetCurrency(out var currency, out _)) continue;
            string shown = widget.Object.GetBelow<Counter>().Single().Label.Value;
            string owned = GuiHelpers.ToNumberString(game.Get<WalletController>().GetMoney(currency));
            if (shown != owned) yield return $"{currency}: shows {shown} of {owned}";
        }
    }

    /// <summary>Answers take between 0.3 and 3 seconds, another time each second.</summary>
    static void SlowDown(HeadlessGame game, Random random)
    {
        int frames = 0;
        game.BeforeFrame += () =>
        {
            if (frames++ % 30 == 0) game.RoundTrip = .3 + 2.7 * random.NextDouble();
        };
    }

    /// <summary>Expects only the errors of the player's own doing again, and no more those of an outage.</summary>
    static void ExpectOwnDoing(HeadlessGame game, Who who)
    {
        game.ExpectNoErrors();
        game.ExpectErrors(ownDoing);
        if (who == Who.Developer) game.ExpectErrors(cheatErrors);
    }

    static HeadlessGame Begin(Who who, int seed)
    {
        if (who == Who.Newcomer) return SignedIn.Start(hasLessons: true, seed: seed);
        var game = SignedIn.EnterMenu(hasLessons: who == Who.Pupil, isDeveloper: who == Who.Developer);
        if (who == Who.Beginner) return game;

        ItemData[] riches =
        [
            new(CurrencyTypeEnum.Soft, 50_000), new(CurrencyTypeEnum.Hard, 3000), new(CurrencyTypeEnum.CasinoToken, 9),
            new(RewardTypeEnum.PlayerExp, 39), // One short of the next level.
        ];
        game.OnServer<Rewards>(rewards => rewards.Grant(game.Self(), riches));
        game.Players().Rate(game.Self(), who switch { Who.Pupil => 300, Who.Champion => 3500, _ => 1200 });
        var rival = new GuildTable.Mate(game, 7001);
        game.Players().Rate(7001, 1250);
        rival.Enter(new CreateGuildCommand { name = "Dawn Watch" });
        game.Restart();
        return game;
    }
}
