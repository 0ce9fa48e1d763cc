namespace Quillfen.Kinlay.Common;

/// <summary>Tells when every callback that it has wrapped has been called.</summary>
public sealed class CallbackCollector<T>
{
    int waiting;

    public event Action? OnFinish;

    public Action<T> Collect(Action<T>? callback)
    {
        waiting++;
        return value =>
        {
            callback?.Invoke(value);
            if (--waiting == 0) OnFinish?.Invoke();
        };
    }
}
