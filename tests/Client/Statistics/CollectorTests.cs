/*
 * Follows statistics and logs from the client to the local server's collectors, and checks when
 * they are sent as well as what they contain. Most tests start a game on a temporary server
 * folder, cause events or console errors, run the game for a while and then look at the recorded
 * calls or at what the collector has stored. Calls to /addlog are log reports, and calls to /event
 * carry statistics.
 */
using Autofac;
using Engine;
using Halden.App;
using Halden.RemoteLog;
using Halden.Statistics;
using Halden.Ui.Settings;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using Server.Collectors;

namespace Tests;

/// <summary>What the game tells its makers: statistics and logs, at the local server's collectors.</summary>
public sealed class CollectorTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("collector");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void Statistics_arrive_together_and_none_is_lost_while_the_collector_is_away()
    {
        using var game = new HeadlessGame(server: folder.FullName);
        // Only the statistics path fails, so the events have to wait in the client while
        // everything else works.
        game.Link.Trouble = request => request.Uri.AbsolutePath == "/event" ? new(request, 503) : null;
        var steps = Enumerable.Range(1, 9).Select(step => $"step {step}").ToList();
        foreach (string step in steps)
        {
            Get<StatisticController>().SendTutorialEndWatch(step);
            game.Run(.5);
        }
        var events = game.Server!.Get<StatisticsCollector>().Events;
        Assert.Empty(events);
        game.Link.Trouble = null;
        // Forgets the failed calls, so that the count below covers just the time after the
        // collector is back.
        game.Link.Calls.Clear();
        game.Run(8);
        // Sorting means that arrival is checked, not order. It works on text, which suits steps 1
        // to 9, but a "step 10" would sort before "step 2".
        Assert.Equal(steps, events.Where(one => (string?)one["type"] == "tutorial_step_end").Select(one => (string)one["step_id/pd16"]!).Order());
        // At least nine events in no more than five calls show that they travel in batches.
        Assert.InRange(game.Link.Calls.Count, 1, 5);

        var frames = events.Last(one => (string?)one["type"] == "fps");
        // The names are compared in this order, so a column that is added, renamed or moved fails
        // the test.
        string[] columns =
        [
            "type", "v", "window/pd16", "avg_fps/i16", "current_fps/i16", "match_state/pd16",
            "date", "session_elapsed_ms/i64", "device_id/s", "uuid/s", "usuid/s",
            "realm/pd16", "os_version/pd16", "device/pd16", "client_version/pd16",
            "screen_width/ui16", "screen_height/ui16", "screen_dpi/ui16", "ram/ui32",
            "regdate/i64", "partner", "visits", "uid", "total_ram/ui32", "site", "project", "version/pd16", "env/pd32",
        ];
        Assert.Equal(columns, frames.Properties().Select(member => member.Name));
        // The headless game runs at about 30 frames a second.
        Assert.InRange((int)frames["avg_fps/i16"]!, 29, 31);
        Assert.Equal(Get<DeviceHelper>().ReportId, (string?)frames["device_id/s"]);
    }

    [Fact]
    public void An_error_arrives_as_a_short_log_and_an_exception_as_the_whole_one()
    {
        using var game = new HeadlessGame(server: folder.FullName);
        game.ExpectErrors("The cheese is gone");
        // Reads the files that the server wrote and joins those whose title matches. The match
        // includes the space after the colon, so it depends on how the server formats its JSON.
        string Logs(string type)
        {
            var logs = Directory.GetFiles(Path.Combine(folder.FullName, "logs")).Select(File.ReadAllText);
            return string.Join('\n', logs.Where(log => log.Contains($"\"title\": \"{type}\"")));
        }

        EngineConsole.LogError("The cheese is gone");
        game.Run(1);
        string log = Logs("short_log");
        // Single also makes sure that one error has led to one report.
        Assert.Equal("BrindleDEV", HttpUtils.ParseQueryString(game.Link.Calls.Single(IsLog).Uri.Query).First(pair => pair.Key == "project").Value);
        Assert.Contains("[Error] The cheese is gone", log);
        Assert.Contains($"\"deviceId\": \"{Get<DeviceHelper>().ReportId}\"", log);
        // Nobody has signed in yet, so the report has to do without a player's id.
        Assert.Contains("uid: <unknown>", log);

        game.Fail(() => EngineConsole.LogException(new InvalidOperationException("The mouse is back")));
        game.Run(1);
        // The report on the exception has to bring along the earlier error, not just its own text.
        log = Logs("full_log");
        Assert.Contains("The cheese is gone", log);
        Assert.Contains("The mouse is back", log);
        Assert.Equal(2, game.Link.Calls.Count(IsLog));
    }

    [Fact]
    public void Errors_are_told_before_anybody_can_sign_in()
    {
        // Registers just a handful of services and gives no server folder, so the logger has to
        // work without a sign-in. The report is therefore read from the request itself instead of
        // from a log file.
        using var game = new HeadlessGame(install: builder =>
        {
            builder.RegisterInstance(new GameSettings());
            builder.Single<EventDispatcher>();
            builder.Single<MarloCheckDomainAvailability>();
            builder.Single<SystemInfoDevice>();
            builder.Single<DeviceHelper>();
            builder.Single<PlatformStuff>();
            builder.Single(ProjectInstaller.CreateSkeinManager);
            builder.Single<SkeinLogger>();
        });
        TheGame.globalProjectContainer = game.App.Scope;
        game.ExpectErrors("There is no cheese yet");
        EngineConsole.LogError("There is no cheese yet");
        game.Run(.1);
        Assert.Contains("uid: <unknown>", Assert.Single(game.Link.Calls, IsLog).Body!.AsText());
    }

    [Fact]
    public void Five_quick_taps_on_the_version_send_the_whole_log()
    {
        using var game = new HeadlessGame(server: folder.FullName);
        game.Open<SettingsView>("settings");
        for (int tap = 0; tap < 4; tap++) game.Click("version");
        // The pause breaks the run of taps. Eight taps in two runs of four send nothing, and the
        // next one is the fifth of its run and sends the log.
        game.Run(1.5);
        for (int tap = 0; tap < 4; tap++) game.Click("version");
        game.Run(.1);
        Assert.DoesNotContain(game.Link.Calls, IsLog);
        game.Click("version");
        game.Run(.1);
        Assert.Single(game.Link.Calls, IsLog);

        // Five further taps are needed for the second report, as the count starts again after a
        // sending.
        for (int tap = 0; tap < 5; tap++) game.Click("version");
        Assert.Equal(2, game.Link.Calls.Count(IsLog));
    }

    [Fact]
    public void Without_a_collector_a_failure_in_every_frame_stays_small()
    {
        using var game = new HeadlessGame(server: folder.FullName);
        game.Link.Trouble = request => new(request, 0, reason: "Nobody is there");
        // 300 exceptions of 10,000 characters each make at least 3,000,000 characters of log.
        for (int frame = 0; frame < 300; frame++)
        {
            game.Fail(() => EngineConsole.LogException(new InvalidOperationException(new string('x', 10_000))));
            game.Run();
        }
        var sizes = game.Link.Calls.Where(IsLog).Select(call => call.Body!.Bytes.Length).ToList();
        // Hundreds of failures may lead to two attempts at most, or the reports would themselves
        // flood the connection.
        Assert.InRange(sizes.Count, 1, 2);
        game.Run(30);
        // The upper bound lies below the 3,000,000 characters logged, so the log must have been
        // cut. The lower one shows that a good part of it is kept.
        Assert.InRange(game.Link.Calls.Last(IsLog).Body!.Bytes.Length, 1_000_000, 2_500_000);
    }

    static bool IsLog(HttpRequest request) => request.Uri.AbsolutePath == "/addlog";

    static T Get<T>() where T : class => TheGame.GetClass<T>();
}
