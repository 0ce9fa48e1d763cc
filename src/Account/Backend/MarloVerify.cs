using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;

namespace Quillfen.Kinlay.Backend;

/// <summary>Tells developers what they forgot to set up.</summary>
public static class MarloVerify
{
    public static void MarloManagerInitParams(MarloManagerInitParams initParams)
    {
        bool hasStore = initParams.Factory.Registry.ContainsKey(nameof(PaymentProviderType.GoogleIABv2));
        if (hasStore && initParams.MobileParams.PaymentInitSKU is not { Length: > 0 })
            Error("MarloManagerInitParams", "MobileParams.PaymentInitSKU should be defined. "
                + "If you ignore it, native payment initialization will not be as quick as possible!");
    }

    /// <param name="showInEditor">Asks an editor for a dialog as well; the game has none.</param>
    public static void RaiseException(string objName, string message, bool showInEditor = false) =>
        throw new MarloException(TextOf(objName, message));

    /// <inheritdoc cref="RaiseException"/>
    public static void Error(string objName, string message, bool showInEditor = false) =>
        LogManager.Instance.Log(nameof(MarloVerify), LogLevel.Error, TextOf(objName, message));

    public static bool HasPaymentServices(IKinlaySDK? sdk)
    {
        sdk ??= MarloHelper.Instance?.Kinlay;
        if (sdk?.Payment is { Provider: not 0 }) return true;
        string route = $"platform={sdk?.Platform}, clientType={sdk?.ClientType}, application={sdk?.Application?.Id}";
        Error("No Payment Service", $"Ask your server-buddy to configure payment route for {route}");
        return false;
    }

    public static void InstanceIsNull()
    {
        if (MarloHelper.Instance != null)
            RaiseException("MarloManager.Instance",
                "MarloManager already exists. Call MarloManager.Destroy() before creating new instance");
    }

    public static void RegisterRequest(IRequestResponseManager? connection)
    {
        if (MarloHelper.Instance == null) RaiseException("RegisterRequest", "In order to call this method, MarloManger must exist.");
        if (connection == null)
            RaiseException("RegisterRequest", "In order to call this method, register your http-connection in MarloManagerInitParams.Http.");
    }

    public static void CheckKinlayPlatform(IKinlaySDK sdk)
    {
        var build = KinlayEngineUtils.GetPlatform;
        if (build == sdk.Platform || build == Platform.CANVAS && sdk.Platform is Platform.EXTCANVAS or Platform.DESKTOP) return;
        Error("Check your build platform",
            $"According to server's data you must be at {NameOf(sdk.Platform)} platform, but you are at {NameOf(build)}\n"
            + "Change platform in your Build Settings");
    }

    static string NameOf(Platform platform) => platform switch
    {
        Platform.CANVAS or Platform.EXTCANVAS => "WEBGL",
        Platform.DESKTOP => "STANDALONE",
        _ => platform.ToString(),
    };

    static string TextOf(string objName, string message) => $"!WTF! {objName} verify error: {message}";
}
