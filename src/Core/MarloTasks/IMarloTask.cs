using System.Runtime.CompilerServices;

namespace Quillfen.Stratum.MarloTasks;

/// <summary>What everyone may do with a <see cref="MarloTask"/>. Only this library makes and completes tasks.</summary>
[AsyncMethodBuilder(typeof(IMarloTaskMethodBuilder))]
public interface IMarloTask : IDisposable
{
    MarloTaskStatus Status { get; }
    Exception? Error { get; }

    /// <summary>Adds a handler to this task and returns this task; Then and Catch make a new one.</summary>
    IMarloTask Done(Action completeHandler);
    IMarloTask Fail(Action<Exception> errorHandler);

    IMarloTask Then(Func<IMarloTask> onResolved);
    IMarloTask<TResult> Then<TResult>(Func<IMarloTask<TResult>> onResolved);
    IMarloTask Then(Action onResolved);

    /// <summary>Recovers from a failure when the returned task does.</summary>
    IMarloTask Catch(Func<Exception, IMarloTask> onCatch);

    /// <summary>Sees a failure without recovering from it.</summary>
    IMarloTask Catch(Action<Exception> onCatch);

    void ThrowIfError();

    /// <summary>Runs the callback once, however the task ends.</summary>
    internal void Finally(Action continuation);
}

[AsyncMethodBuilder(typeof(IMarloTaskMethodBuilder<>))]
public interface IMarloTask<TResult> : IMarloTask
{
    TResult Result { get; }

    IMarloTask<TResult> FailResult(Action<Exception> errorhandler);
    IMarloTask<TResult> Done(Action<TResult> completeHandler);

    IMarloTask Then(Func<TResult, IMarloTask> onResolved);
    IMarloTask<TResult> Then(Func<TResult, IMarloTask<TResult>> onResolved);
    IMarloTask<TResult> ThenResult(Action<TResult> onResolved);
    IMarloTask<TNewResult> Then<TNewResult>(Func<TResult, IMarloTask<TNewResult>> onResolved);
    IMarloTask<TResult> Catch(Func<Exception, IMarloTask<TResult>> onCatch);
    IMarloTask<TResult> CatchResult(Action<Exception> onCatch);
}
