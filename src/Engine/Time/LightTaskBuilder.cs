using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Lets the compiler build async methods that return a <see cref="LightTask{T}"/>.</summary>
public struct LightTaskBuilder<T>
{
    /// <summary>None as long as the method has neither waited nor failed.</summary>
    LightTaskSource<T>? source;
    T result;

    public readonly LightTask<T> Task => source == null ? result : source.Task;

    public static LightTaskBuilder<T> Create() => default;

    public readonly void Start<TMachine>(ref TMachine machine) where TMachine : IAsyncStateMachine => machine.MoveNext();
    public readonly void SetStateMachine(IAsyncStateMachine machine) { }

    public void SetResult(T value)
    {
        if (source == null) result = value;
        else source.SetResult(value);
    }

    public void SetException(Exception error)
    {
        source ??= LightTaskSource<T>.Rent();
        source.SetException(error);
    }

    public void AwaitOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : INotifyCompletion where TMachine : IAsyncStateMachine =>
        awaiter.OnCompleted(Suspend(ref machine));

    public void AwaitUnsafeOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : ICriticalNotifyCompletion where TMachine : IAsyncStateMachine =>
        awaiter.UnsafeOnCompleted(Suspend(ref machine));

    Action Suspend<TMachine>(ref TMachine machine) where TMachine : IAsyncStateMachine
    {
        if (source is Suspended<TMachine> known) return known.Resume;
        var suspended = Spares<Suspended<TMachine>>.Take();
        source = suspended; // This builder is a part of the machine, so it is set before the machine is copied.
        suspended.Machine = machine;
        return suspended.Resume;
    }

    /// <summary>Holds the state of a method while it waits.</summary>
    sealed class Suspended<TMachine> : LightTaskSource<T> where TMachine : IAsyncStateMachine
    {
        public TMachine Machine = default!;

        public Suspended() => Resume = () => Machine.MoveNext();

        public Action Resume { get; }

        private protected override void Release()
        {
            Machine = default!;
            Spares<Suspended<TMachine>>.Return(this);
        }
    }
}
