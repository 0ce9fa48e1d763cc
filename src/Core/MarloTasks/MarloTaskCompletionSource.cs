namespace Quillfen.Stratum.MarloTasks;

/// <summary>Makes a task to hand out and completes it later. The Try forms are false when the task has ended already.</summary>
public class MarloTaskCompletionSource
{
    readonly UnsafeCompletionSource source;

    public MarloTaskCompletionSource() => source = UnsafeCompletionSource.Create();
    public MarloTaskCompletionSource(CancellationToken cancellationToken) => source = UnsafeCompletionSource.Create(cancellationToken);

    public MarloTask Task => source.Task;

    public void Resolve() => source.Resolve();
    public void SetError(Exception ex) => source.SetError(ex);
    public void SetError() => source.SetError();
    public void CancelTask() => source.CancelTask();
    public bool TryResolve() => source.TryResolve();
    public bool TrySetError(Exception ex) => source.TrySetError(ex);
    public bool TrySetError() => source.TrySetError();
    public bool TryCancelTask() => source.TryCancelTask();
}
