namespace Quillfen.Stratum.MarloTasks;

/// <summary>
/// When <see cref="MarloTasksUtilities.WaitAll(CancellationStrategy, IEnumerable{IMarloTask})"/>
/// ends as cancelled and not with an aggregate error.
/// </summary>
public enum CancellationStrategy : byte
{
    /// <summary>Never.</summary>
    Aggregate,
    /// <summary>When all failures were cancellations.</summary>
    PartCancel,
    /// <summary>When all tasks failed, and all by cancellation.</summary>
    FullCancel,
}
