using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Common.Utils;

/// <summary>One call of a callback by the page. The callback stays registered unless it asks for its removal.</summary>
public interface IJSBridgeCallback
{
    JToken[] Arguments { get; set; }

    /// <param name="all">Also the other callbacks that were passed in the same call.</param>
    void RemoveCallback(bool all = false);
    void ApplyArguments(Action? callback);
    void ApplyArguments<T1>(Action<T1?>? callback);
    void ApplyArguments<T1, T2>(Action<T1?, T2?>? callback);
    void ApplyArguments<T1, T2, T3>(Action<T1?, T2?, T3?>? callback);
    void ApplyArguments<T1, T2, T3, T4>(Action<T1?, T2?, T3?, T4?>? callback);
}

/// <inheritdoc cref="IJSBridgeCallback"/>
public sealed class JSBridgeCallback : IJSBridgeCallback
{
    public JToken[] Arguments { get; set; } = [];
    internal bool RemoveCallbackRequesed { get; private set; }
    internal bool RemoveAllCallbackRequesed { get; private set; }

    public void RemoveCallback(bool all = false)
    {
        if (all) RemoveAllCallbackRequesed = true;
        else RemoveCallbackRequesed = true;
    }

    public void ApplyArguments(Action? callback) => callback?.Invoke();

    public void ApplyArguments<T1>(Action<T1?>? callback)
    {
        Expect(1);
        callback?.Invoke(At<T1>(0));
    }

    public void ApplyArguments<T1, T2>(Action<T1?, T2?>? callback)
    {
        Expect(2);
        callback?.Invoke(At<T1>(0), At<T2>(1));
    }

    public void ApplyArguments<T1, T2, T3>(Action<T1?, T2?, T3?>? callback)
    {
        Expect(3);
        callback?.Invoke(At<T1>(0), At<T2>(1), At<T3>(2));
    }

    public void ApplyArguments<T1, T2, T3, T4>(Action<T1?, T2?, T3?, T4?>? callback)
    {
        Expect(4);
        callback?.Invoke(At<T1>(0), At<T2>(1), At<T3>(2), At<T4>(3));
    }

    T? At<T>(int index) => Tools.JSONDeserialize<T>(Arguments.ElementAtOrDefault(index));

    void Expect(int count)
    {
        if (Arguments.Length != count) Log.Warning($"Arguments count mismatch; Got {Arguments.Length}, but delegate has only {count}working around...");
    }
}
