using System.Runtime.CompilerServices;

namespace Quillfen.Stratum.MarloTasks;

/// <summary>
/// Runs the async methods that return a <see cref="MarloTask{TResult}"/>. A method that never waits allocates only its
/// task; one that waits keeps its state in the task and allocates one callback more.
/// </summary>
public struct MarloTaskMethodBuilder<TResult>
{
    MarloTask<TResult>? task;

    public MarloTask<TResult> Task => task ??= new();

    public static MarloTaskMethodBuilder<TResult> Create() => default;
    public readonly void Start<TStateMachine>(ref TStateMachine stateMachine) where TStateMachine : IAsyncStateMachine => stateMachine.MoveNext();
    public readonly void SetStateMachine(IAsyncStateMachine stateMachine) { }
    public void SetResult(TResult result) => Task.SetValue(result);
    public void SetException(Exception exception) => Task.Reject(exception);

    public void AwaitOnCompleted<TAwaiter, TStateMachine>(ref TAwaiter awaiter, ref TStateMachine stateMachine)
        where TAwaiter : INotifyCompletion where TStateMachine : IAsyncStateMachine => awaiter.OnCompleted(GetResume(ref stateMachine));

    public void AwaitUnsafeOnCompleted<TAwaiter, TStateMachine>(ref TAwaiter awaiter, ref TStateMachine stateMachine)
        where TAwaiter : ICriticalNotifyCompletion where TStateMachine : IAsyncStateMachine => awaiter.OnCompleted(GetResume(ref stateMachine));

    Action GetResume<TStateMachine>(ref TStateMachine stateMachine) where TStateMachine : IAsyncStateMachine
    {
        if (task is AsyncStateMachineTask<TStateMachine> waiting) return waiting.Resume;

        // This builder is part of the state, so the task must be in its field before the state is copied.
        var created = new AsyncStateMachineTask<TStateMachine>();
        task = created;
        created.StateMachine = stateMachine;
        return created.Resume;
    }

    sealed class AsyncStateMachineTask<TStateMachine> : MarloTask<TResult> where TStateMachine : IAsyncStateMachine
    {
        public TStateMachine StateMachine = default!;
        Action? resume;

        public Action Resume => resume ??= () => StateMachine.MoveNext();
    }
}
