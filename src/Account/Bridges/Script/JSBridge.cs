using Engine;
using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Common.Utils;

/// <summary>
/// The link to the page of a web build. Callbacks travel as numbers, by which the page's messages find them again.
/// This build has no page, so every call is answered with an error.
/// </summary>
public sealed class JSBridge : IJSBridge
{
    const string name = nameof(JSBridge);

    [ThreadStatic] static int lastId;

    public JSBridge()
    {
        Init();
        Links.Add(this);
    }

    /// <summary>Silent calls are traced too.</summary>
    [field: ThreadStatic] public static bool DebugLog { get; set; }
    [field: ThreadStatic] public static bool IsInitialized { get; private set; }

    [field: ThreadStatic] static Dictionary<int, DelegateTypeHolder> Callbacks => field ??= [];
    [field: ThreadStatic] static List<JSBridge> Links => field ??= [];

    public void Init() => IsInitialized = true;

    public IJSBridgeReturnValue Call(string method, object?[]? args = null, bool silent = false) => DoCall(method, args ?? [], silent);
    public IJSBridgeReturnValue Eval(string expression, bool silent = false) => DoCall("eval", [expression], silent);

    public IJSBridgeReturnValue LoadScript(string scriptUrl, string? id, Action? callback)
    {
        Action<IJSBridgeCallback> onLoaded = message =>
        {
            message.RemoveCallback();
            callback?.Invoke();
        };
        return DoCall("loadScript", [scriptUrl, id == null ? null : new JObject { ["id"] = id }, onLoaded], silent: false);
    }

    public void Destroy() => UnInit();

    public void UnInit()
    {
        Links.Remove(this);
        foreach (var (id, holder) in Callbacks)
            if (holder.Link == this) Callbacks.Remove(id);
        if (Links.Count == 0) IsInitialized = false;
        Log.Trace($"{name}.Destroy() links left={Links.Count}{(Links.Count == 0 ? ". Destroying..." : "")}");
    }

    /// <param name="message">As {"cbid": 3, "args": {"0": "first", "1": "second"}}.</param>
    public void OnCallback(string message)
    {
        var parsed = JObject.Parse(message);
        var arguments = new List<JToken>();
        foreach (var argument in ((JObject?)parsed["args"] ?? []).Properties()) arguments.Insert(int.Parse(argument.Name), argument.Value);
        int id = (int)parsed["cbid"]!;
        if (!Callbacks.TryGetValue(id, out var holder)) return;

        var call = new JSBridgeCallback { Arguments = [.. arguments] };
        holder.Callback(call);
        if (call.RemoveAllCallbackRequesed) holder.LinkedCallbacks.ForEach(linked => Callbacks.Remove(linked));
        else if (call.RemoveCallbackRequesed) Callbacks.Remove(id);
    }

    /// <summary>The call of the page itself; null where there is none.</summary>
    public static string? CallJS(string method, string? jsonArguments) => null;

    public static void _DebugLog(string text)
    {
        if (DebugLog) Log.Trace(text);
    }

    IJSBridgeReturnValue DoCall(string method, object?[] args, bool silent)
    {
        bool isTraced = !silent || DebugLog;
        if (isTraced) Log.Trace($"{name}.DoCall({method}, {{{string.Join(',', args)}}}, {silent})");
        Init();
        var linked = new List<int>();
        for (int i = 0; i < args.Length; i++)
            if (args[i] is Delegate callback) args[i] = "jsbridge_cb_id" + Register(callback, method, silent, linked);
        CallJS(method, Tools.JSONSerialize(args));
        var result = new JSBridgeReturnValue { JSNativeError = "JSBridge supported only in WebGL" };
        if (isTraced) Log.Trace($"{name}.DoCall returning result: error={result.JSNativeError}; jsResponseData={result.JSResponseData}");
        return result;
    }

    int Register(Delegate callback, string method, bool silent, List<int> linked)
    {
        if (callback is not Action<JSBridgeCallback> accepted)
            throw new NotSupportedException("JSBridge args can contain only Functions of type Action<IJSBridgeCallback>");
        lastId++;
        linked.Add(lastId);
        Callbacks[lastId] = new(accepted, method, silent, this, linked);
        return lastId;
    }

    /// <param name="LinkedCallbacks">The ids of all callbacks of the same call.</param>
    sealed record DelegateTypeHolder(Action<JSBridgeCallback> Callback, string Method, bool Silent, JSBridge Link, List<int> LinkedCallbacks);
}

/// <summary>Where the page delivers its messages.</summary>
public sealed class KinlayJSBridge(JSBridge gateway) : Component
{
    public JSBridge gateway { get; } = gateway;

    public void OnCallback(string message) => gateway.OnCallback(message);
}
