/*
 * Gives callers a completion source for a task with a value. It is a thin object around one
 * UnsafeCompletionSource, to which each call goes, so all holders of the object share one task.
 * Give ResultTask to those who wait and keep this object with the code that ends the task.
 */
namespace Quillfen.Stratum.MarloTasks;

/// <inheritdoc cref="MarloTaskCompletionSource"/>
public class MarloTaskCompletionSource<TResult>
{
    readonly UnsafeCompletionSource<TResult> source;

    public MarloTaskCompletionSource() => source = UnsafeCompletionSource<TResult>.Create();
    /// <summary>
    /// If the token is cancelled already, the source starts on a task that has ended, and the Try
    /// methods return false from the beginning.
    /// </summary>
    public MarloTaskCompletionSource(CancellationToken cancellationToken) => source = UnsafeCompletionSource<TResult>.Create(cancellationToken);

    public MarloTask<TResult> ResultTask => source.ResultTask;

    public void SetValue(TResult value) => source.SetValue(value);
    public void SetError(Exception ex) => source.SetError(ex);
    public void SetError() => source.SetError();
    public void CancelTask() => source.CancelTask();
    public bool TrySetValue(TResult value) => source.TrySetValue(value);
    public bool TrySetError(Exception ex) => source.TrySetError(ex);
    public bool TrySetError() => source.TrySetError();
    public bool TryCancelTask() => source.TryCancelTask();
}
