/*
 * Joins several progress sources into one by averaging them. The constructor subscribes to each
 * source, and each change recalculates the whole average, which is stored and announced only if it
 * differs noticeably from the last one.
 */
using Quillfen.Stratum.Utils;

namespace Quillfen.Stratum.MarloTasks.Progress;

/// <summary>The average of several progresses. It is one itself, so composites nest.</summary>
public class CompositeProgressTracker : IProgressSource<float>
{
    /// <summary>
    /// Enumerated again at each update, so it must keep giving the same sources that the
    /// constructor counted.
    /// </summary>
    readonly IEnumerable<IProgressSource<float>> trackersCollection;
    readonly int count;

    public CompositeProgressTracker(IEnumerable<IProgressSource<float>> trackersCollection, Action<float>? onProgressChanged = null)
    {
        ArgumentNullException.ThrowIfNull(trackersCollection);
        this.trackersCollection = trackersCollection;
        // Set before the first update, so the callback also hears the starting average, unless
        // that is about 0.
        OnProgressChanged = onProgressChanged;
        foreach (var tracker in trackersCollection)
        {
            count++;
            tracker.OnProgressChanged += _ => UpdateProgress();
        }
        UpdateProgress();
    }

    public event Action<float>? OnProgressChanged;
    public float Progress { get; private set; }

    void UpdateProgress()
    {
        // Sources at 0.5 and 1 give 0.75; with no sources the progress is complete, 1.
        float progress = count == 0 ? 1 : Math.Clamp(trackersCollection.Sum(static tracker => tracker.Progress) / count, 0, 1);
        // Compares with the last announced value, so small steps add up until they are announced.
        if (progress.Approximately(Progress)) return;
        Progress = progress;
        OnProgressChanged?.Invoke(progress);
    }
}
