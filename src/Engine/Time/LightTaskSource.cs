/*
 * Carries one result or failure from whoever completes a task to its single waiter, then returns
 * to a pool. SetResult and SetException end in Complete, which runs the stored continuation, and
 * the waiter then calls TakeResult. A forgotten task has no waiter, so Complete itself reports the
 * failure and resets.
 */
using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>Completes a <see cref="LightTask{T}"/>. Once its result is taken it serves the next one.</summary>
public class LightTaskSource<T>
{
    Action? continuation;
    Exception? error;
    T result = default!;
    bool isForgotten;

    public bool IsCompleted { get; private set; }
    public LightTask<T> Task => new(this);

    public static LightTaskSource<T> Rent() => Spares<LightTaskSource<T>>.Take();

    public void SetResult(T value)
    {
        result = value;
        Complete();
    }

    public void SetException(Exception failure)
    {
        error = failure;
        Complete();
    }

    internal void OnCompleted(Action next) => continuation = next;

    internal T TakeResult()
    {
        // Copied first, because Reset clears the fields and gives this object away for reuse.
        var value = result;
        var failure = error;
        Reset();
        if (failure != null) ExceptionDispatchInfo.Throw(failure);
        return value;
    }

    internal void Forget()
    {
        isForgotten = true;
        // Already completed, so a second pass through Complete takes the forgotten branch.
        if (IsCompleted) Complete();
    }

    private protected virtual void Release() => Spares<LightTaskSource<T>>.Return(this);

    void Complete()
    {
        IsCompleted = true;
        if (isForgotten)
        {
            var failure = error;
            Reset();
            if (failure != null) Loop.Current.Report(failure);
        }
        else continuation?.Invoke();
    }

    void Reset()
    {
        continuation = null;
        error = null;
        result = default!;
        isForgotten = false;
        IsCompleted = false;
        // Comes last, since the next renter must find the fields cleared.
        Release();
    }
}
