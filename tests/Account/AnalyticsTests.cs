/*
 * Tests how analytics events are written, batched and reported as failed. A fake collector stands
 * in for the network: it keeps the text of each request and answers at once with the next of its
 * statuses, so the tests need no waiting. One test goes through the manager with a single event,
 * the other hands five events to the backend directly.
 */
using Quillfen.Kinlay.Analytics;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;
using static Quillfen.Kinlay.Analytics.AnalyticsConstants;

namespace Tests;

/// <summary>What reaches the collector of statistics, and how often.</summary>
public sealed class AnalyticsTests : IDisposable
{
    /// <summary>Answers with these statuses, one after the other.</summary>
    sealed class Collector(params int[] statuses) : IRequestResponseManager
    {
        public List<string> Messages { get; } = [];

        public MarloTask<HttpResponse> RegisterRequest(HttpRequest request, CancellationToken token = default)
        {
            Messages.Add(request.Body!.AsText());
            // The count already includes this message, hence the minus one. A request beyond the
            // given statuses throws.
            return MarloTasksUtilities.GetCompletedTask(new HttpResponse(request, statuses[Messages.Count - 1]));
        }

        public void CancelAllRequests() { }
    }

    readonly HeadlessGame game = new(install: _ => { });

    public void Dispose() => game.Dispose();

    [Fact]
    public void Each_value_travels_under_its_type_and_once_where_silence_counts_as_success()
    {
        var statistic = new ValidatedAnalyticsEvent("sale");
        statistic.AddMoneyParameter("price", 1.5m, MoneyPrecisions.CountSymbolsAfterDot_2);
        // One day after the epoch is expected as 86400 seconds.
        statistic.AddDateParameter("day", DateTime.UnixEpoch.AddDays(1), DateTimePostfixTypeLimit.Date);
        // This value and the two arrays below sit at the limits of their types: -128, 255 and
        // 4294967295.
        statistic.AddIntParameter("step", -128, IntPostfixTypeLimit.i8);
        statistic.AddIntArray("slots", [255], IntPostfixTypeLimit.ui8);
        statistic.AddLongArray("ids", [uint.MaxValue], LongPostfixTypeLimit.ui32);
        statistic.AddStringArray("tags", ["new"], StringArrayPostfixTypeLimit.arrtd8);
        // The expected 90 shows that the fraction is cut off, not rounded.
        statistic.AddTimeSpan("wait", TimeSpan.FromSeconds(90.9));
        var collector = new Collector(0);
        // The event is far longer than this limit of 1, yet it has to arrive whole in one message.
        var config = Config(zeroCodeIsSuccess: true, maxLength: 1);

        var sending = new AnalyticsManager(config, new MarloAnalyticsBackend(config, collector)).SendEvent(statistic);

        Assert.Equal(MarloTaskStatus.Resolved, sending.Status);
        const string message = """
            [{"type":"sale","v":"2","price/m2":"1.50","day/d":"86400","step/i8":-128,"slots/arrui8":[255],
            "ids/arrui32":[4294967295],"tags/arrtd8":["new"],"wait/ui64":90,
            "project":"Game","version/pd16":"1.2","env/pd32":"Desktop"}]
            """;
        // The literal is broken only for reading, so its line ends are removed before the
        // comparison.
        Assert.Equal(message.ReplaceLineEndings(""), Assert.Single(collector.Messages));
    }

    [Fact]
    public void A_long_batch_is_cut_into_messages_and_names_what_has_not_arrived()
    {
        // Its length is the limit: two events of 20 characters, a comma and two brackets make 43,
        // and a third event would make 64.
        const string twoEvents = """[{"type":"a","v":"2"},{"type":"b","v":"2"}]""";
        IAnalyticsEvent[] events = [.. "abcde".Select(name => new RawAnalitycsEvent($"{name}"))];
        var collector = new Collector(200, 500);

        var result = new MarloAnalyticsBackend(Config(zeroCodeIsSuccess: false, twoEvents.Length), collector).RegisterEvents(events).Result;

        Assert.Equal(twoEvents, collector.Messages[0]);
        // The first message, with a and b, got 200. The second has room only for c and d, so e
        // must be named as failed too.
        Assert.Equal(events[2..], result.FailedEvents);
        Assert.IsType<UnexpectedServerResponseException>(result.Exception);
    }

    static AnalyticsConfig Config(bool zeroCodeIsSuccess, int maxLength) =>
        new("Game", useProductionEndPoint: false, maxParallelRequests: 2, environment: null, "1.2", zeroCodeIsSuccess, maxLength);
}
