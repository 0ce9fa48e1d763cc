/*
 * Connects async methods returning the interface to MarloTaskMethodBuilder, which holds the task
 * and does the work. The compiler's code calls Create, then Start, then reads Task; SetResult or
 * SetException ends the method.
 */
using System.Runtime.CompilerServices;

namespace Quillfen.Stratum.MarloTasks;

/// <summary>Runs the async methods that return an <see cref="IMarloTask{TResult}"/>.</summary>
public struct IMarloTaskMethodBuilder<TResult>
{
    MarloTaskMethodBuilder<TResult> builder;

    public IMarloTask<TResult> Task => builder.Task;

    public static IMarloTaskMethodBuilder<TResult> Create() => default;
    /// <summary>
    /// The method runs on the caller's stack up to its first await that has to wait.
    /// </summary>
    public readonly void Start<TStateMachine>(ref TStateMachine stateMachine) where TStateMachine : IAsyncStateMachine => stateMachine.MoveNext();
    public readonly void SetStateMachine(IAsyncStateMachine stateMachine) { }
    public void SetResult(TResult result) => builder.SetResult(result);
    public void SetException(Exception exception) => builder.SetException(exception);

    public void AwaitOnCompleted<TAwaiter, TStateMachine>(ref TAwaiter awaiter, ref TStateMachine stateMachine)
        where TAwaiter : INotifyCompletion where TStateMachine : IAsyncStateMachine => builder.AwaitOnCompleted(ref awaiter, ref stateMachine);

    /// <summary>
    /// ICriticalNotifyCompletion extends INotifyCompletion, so both kinds of awaiter can share one
    /// path.
    /// </summary>
    public void AwaitUnsafeOnCompleted<TAwaiter, TStateMachine>(ref TAwaiter awaiter, ref TStateMachine stateMachine)
        where TAwaiter : ICriticalNotifyCompletion where TStateMachine : IAsyncStateMachine => builder.AwaitOnCompleted(ref awaiter, ref stateMachine);
}
