/*
 * Checks how a web request is awaited with progress and cancellation, and how several progresses
 * become one. The nested request plays the request, its operation, the tracker and the source at
 * once, so that a single log holds the order of reports, abort and disposal.
 */
using Quillfen.Stratum.MarloTasks;
using Quillfen.Stratum.MarloTasks.Progress;

namespace Tests;

public class ProgressTests
{
    sealed class Request : IWebRequest, IWebRequestOperation, IProgressTracker<float>, IProgressSource<float>
    {
        public readonly List<string> Log = [];

        public bool IsDone { get; set; }
        public float Progress { get; private set; }
        public IWebRequest WebRequest => this;
        /// <summary>
        /// The empty delegates let the events be raised without a null check.
        /// </summary>
        public event Action Completed = delegate { };
        public event Action<float> OnProgressChanged = delegate { };

        public IWebRequestOperation Send() => this;
        public void Abort() => Log.Add("abort");
        public void Dispose() => Log.Add("dispose");

        public void ReportProgress(float value)
        {
            // Stored before the event is raised, so that a listener that reads Progress gets the
            // new value.
            Progress = value;
            Log.Add($"{value}");
            OnProgressChanged(value);
        }
    }

    [Fact]
    public void A_cancelled_request_is_aborted_and_disposed()
    {
        using var game = new HeadlessGame();
        using var cancelling = new CancellationTokenSource();
        var request = new Request();
        var task = request.Send().WaitAsync(request, cancelling.Token);
        game.Run();
        cancelling.Cancel();
        game.Run(.2);
        // Cancelling aborts the request but does not end the wait: the task stays pending until
        // IsDone is true.
        Assert.Equal(MarloTaskStatus.Pending, task.Status);
        request.IsDone = true;
        game.Run();
        Assert.Equal(["0", "0", "abort", "0", "dispose", "1"], request.Log);
        Assert.IsType<OperationCanceledException>(task.Error);
    }

    [Fact]
    public void Progresses_are_averaged()
    {
        var published = new List<float>();
        Request first = new(), second = new();
        var both = new CompositeProgressTracker([first, second], published.Add);
        first.ReportProgress(.5f);
        first.ReportProgress(.5f);
        second.ReportProgress(2);
        // The first report gives (.5 + 0) / 2 = .25, and its repetition publishes nothing. Then
        // (.5 + 2) / 2 = 1.25 is limited to 1, so it is the average that is limited and not each
        // part.
        Assert.Equal([.25f, 1], published);
        Assert.Equal(1, new CompositeProgressTracker([both, both]).Progress);
        // Without parts the progress counts as complete.
        Assert.Equal(1, new CompositeProgressTracker([]).Progress);
    }
}
