using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Common.Utils;

/// <summary>Calls the script of a page that hosts the game.</summary>
public interface IJSBridge
{
    /// <param name="args">Values, and callbacks that take an <see cref="IJSBridgeCallback"/>.</param>
    IJSBridgeReturnValue Call(string method, object?[]? args = null, bool silent = false);
    IJSBridgeReturnValue Eval(string expression, bool silent = false);
    IJSBridgeReturnValue LoadScript(string scriptUrl, string? id, Action? callback);
    void Destroy();
}

public interface IJSBridgeReturnValue
{
    /// <summary>Null on success.</summary>
    string? JSNativeError { get; set; }
    JToken? JSResponseData { get; set; }
}

public sealed class JSBridgeReturnValue : IJSBridgeReturnValue
{
    public string? JSNativeError { get; set; }
    public JToken? JSResponseData { get; set; }
    internal bool RemovePassedCallbackRequesed { get; private set; }

    public void RemovePassedCallbacks() => RemovePassedCallbackRequesed = true;
}

[Flags]
public enum JSBridgeCallbackType
{
    Simple = 1,
    ParseReturnValue = 2,
    Permanent = 4,
    SilentLog = 8,
}
