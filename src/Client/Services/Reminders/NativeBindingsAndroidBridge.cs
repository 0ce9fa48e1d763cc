using Quillfen.Stratum.Logging;

namespace PumiceNativeBindings;

/// <summary>Calls the system's side, whose failures never reach the game.</summary>
public sealed class NativeBindingsAndroidBridge(NativeBindings bindings) : INativeBindingsBridgeInternal
{
    public NativeNotificationPermissionState HasNotificationsPermission()
    {
        EngineConsole.Log("Run HasNotificationsPermission Android");
        try
        {
            return bindings.HasNotificationsPermission() ? NativeNotificationPermissionState.Granted : NativeNotificationPermissionState.NotGranted;
        }
        catch (Exception error)
        {
            EngineConsole.Log(error.Message);
            return NativeNotificationPermissionState.Unknown;
        }
    }

    public void OpenAppSystemSettings() => Try(bindings.OpenAppSystemSettings);
    /// <summary>A phone has a second way to that page; here both are the same dialog.</summary>
    public void OpenAppSystemSettings2() => OpenAppSystemSettings();
    public void TestCode() => Try(bindings.TestCode);

    static void Try(Action call)
    {
        try
        {
            call();
        }
        catch (Exception error)
        {
            EngineConsole.LogException(error);
        }
    }
}
