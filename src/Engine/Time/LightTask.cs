using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// A task that leaves no garbage, for what begins many times a frame, as the attacks of a battle. It is awaited or
/// forgotten exactly once, on the game's thread; whoever waits goes on inside the call that completes it.
/// </summary>
[AsyncMethodBuilder(typeof(LightTaskBuilder<>))]
public readonly struct LightTask<T> : INotifyCompletion
{
    readonly LightTaskSource<T>? source;
    readonly T result = default!;

    internal LightTask(LightTaskSource<T> source) => this.source = source;
    LightTask(T result) => this.result = result;

    public bool IsCompleted => source?.IsCompleted ?? true;

    public static implicit operator LightTask<T>(T result) => new(result);

    public LightTask<T> GetAwaiter() => this;
    public void OnCompleted(Action continuation) => source!.OnCompleted(continuation);
    public T GetResult() => source == null ? result : source.TakeResult();

    /// <summary>Its failure is reported, its cancellation is not.</summary>
    public void Forget() => source?.Forget();

    public async Task<T> AsTask() => await this;
}
