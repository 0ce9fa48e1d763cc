/*
 * Turns events into JSON arrays and posts them, in two ways. RegisterEvent gathers events in a
 * pending batch, which TryProcessEvents sends with retries as soon as a slot is free; callers
 * whose events share a batch share its task. RegisterEvents splits a given collection into
 * messages of limited length, posts them one after another without retries and reports what is
 * left over. Nothing locks the pending batch and the count of requests, so the code relies on
 * calls and continuations running on one thread.
 */
using System.Net;
using System.Text;
using Newtonsoft.Json;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Analytics;

/// <summary>
/// Posts events to the collector. While too many posts are under way, events are gathered and then go out in one.
/// </summary>
public sealed class MarloAnalyticsBackend(AnalyticsConfig config, IRequestResponseManager httpManager) : IAnalyticsBackend, IAnalyticsBatchBackend
{
    /// <summary>In seconds. Nothing is lost while the collector is away for a moment.</summary>
    static readonly int[] pausesBeforeRetry = [2, 5, 15, 30];
    Batch? pending;
    /// <summary>
    /// Counts the batches under way, including those that wait for a retry. Posts of RegisterEvents
    /// are not counted.
    /// </summary>
    int parallelRequests;

    public MarloTask RegisterEvent(IAnalyticsEvent iEvent)
    {
        ArgumentNullException.ThrowIfNull(iEvent);
        pending ??= new();
        // Kept in a local because TryProcessEvents may clear the field before it returns.
        var batch = pending;
        batch.Events.Add(iEvent);
        TryProcessEvents();
        return batch.Source.Task;
    }

    public async MarloTask<BatchSendResult> RegisterEvents(IReadOnlyCollection<IAnalyticsEvent> events)
    {
        int sent = 0;
        foreach (var (message, count) in CreateMessages(events))
        {
            try
            {
                await SendData(message);
            }
            catch (Exception error)
            {
                // Stops at the first failure. With five events in messages of 2, 2 and 1, a
                // failure of the second returns the last three, since they were refused or never
                // posted.
                return new([.. events.Skip(sent)], error);
            }
            sent += count;
        }
        return new([]);
    }

    async void TryProcessEvents()
    {
        // With one slot, event A goes out alone, B and C gather meanwhile, and the next round
        // sends both in one message, whatever its length. MaxParallelRequests has to be at least
        // 1, or the loop never starts and the callers' tasks never end.
        while (pending is { } batch && parallelRequests < config.MaxParallelRequests)
        {
            // Cleared before the await, so that events arriving during the post start a new batch
            // instead of joining one already written.
            pending = null;
            parallelRequests++;
            Exception? failure = null;
            try
            {
                await SendPatiently(Message(batch.Events.Select(TextOf)));
            }
            catch (Exception error)
            {
                // Caught here because nobody can await an async void method; the callers get the
                // error through the batch's task.
                failure = error;
            }
            // The slot is freed before the callers are told, so an event that they register next
            // can use it.
            parallelRequests--;
            if (failure == null) batch.Source.Resolve();
            else batch.Source.SetError(failure);
        }
    }

    /// <summary>Puts as many events into each message as its length allows. A single event may be longer than that.</summary>
    IEnumerable<(string Message, int Count)> CreateMessages(IEnumerable<IAnalyticsEvent> events)
    {
        var texts = new List<string>();
        // Counts the opening bracket. With a limit of 20 and texts of 8 bytes, two make 1 + 9 + 9
        // = 19 and a third would make 28, so it starts the next message.
        int length = 1;
        foreach (string text in events.Select(TextOf))
        {
            int more = Encoding.UTF8.GetByteCount(text) + 1; // With the comma or the closing bracket.
            if (texts.Count > 0 && length + more > config.MaxBatchMessageLength)
            {
                yield return (Message(texts), texts.Count);
                texts.Clear();
                length = 1;
            }
            texts.Add(text);
            length += more;
        }
        if (texts.Count > 0) yield return (Message(texts), texts.Count);
    }

    async MarloTask SendPatiently(string message)
    {
        foreach (int pause in pausesBeforeRetry)
        {
            var response = await Post(message);
            // Status 0 and 500 or above may pass with time and are tried again, unless 0 counts as
            // success. Another refusal, such as 404, throws at once in Check.
            if (IsAccepted(response) || response.Status is not (0 or >= 500))
            {
                Check(response);
                return;
            }
            await MarloTasksUtilities.Delay(TimeSpan.FromSeconds(pause));
        }
        // The fifth and last try, after pauses of 52 seconds in all; its failure goes to the
        // caller.
        await SendData(message);
    }

    async MarloTask SendData(string message) => Check(await Post(message));

    MarloTask<HttpResponse> Post(string message) => httpManager.RegisterRequest(new(HttpMethod.Post, config.EndpointUrl, HttpBody.Text(message)));

    bool IsAccepted(HttpResponse response) => response.IsSuccess || response.Status == 0 && config.ZeroCodeIsSuccess;

    void Check(HttpResponse response)
    {
        if (IsAccepted(response)) return;
        throw new UnexpectedServerResponseException($"Status: {(HttpStatusCode)response.Status} {response.Body?.AsText()}");
    }

    static string Message(IEnumerable<string> events) => $"[{string.Join(',', events)}]";

    static string TextOf(IAnalyticsEvent one)
    {
        // Key and postfix together form the member name, such as version/pd16. Two parameters that
        // give the same name make ToDictionary throw, which fails the whole batch.
        var members = one.EventParameters.Values.ToDictionary(value => value.Key + value.Postfix, value => value.Value);
        return JsonConvert.SerializeObject(members);
    }

    /// <summary>The events that travel together and the end that they share.</summary>
    sealed class Batch
    {
        public List<IAnalyticsEvent> Events { get; } = [];
        public MarloTaskCompletionSource Source { get; } = new();
    }
}
