/*
 * Gives the game one entry to the system's notification permission and its settings dialog. Each
 * call goes through Run, which logs the caller's name, to the platform bridge, where exceptions
 * are caught, so that callers get Unknown or nothing instead of a failure.
 */
using Engine;
using Quillfen.Stratum.Logging;

namespace PumiceNativeBindings;

public enum NativeNotificationPermissionState
{
    Granted = 0,
    NotGranted = 1,
    Unknown = 2,
}

public interface INativeBindingsBridge
{
    NativeNotificationPermissionState HasNotificationsPermission();
    void OpenAppSystemSettings();
    void OpenAppSystemSettings2();
    void TestCode();
}

/// <summary>The bridge of one platform.</summary>
interface INativeBindingsBridgeInternal : INativeBindingsBridge;

/// <summary>Asks the system whether the game may notify, and takes the player to where he decides that.</summary>
public sealed class NativeBindingsBridge(NativeBindings bindings) : INativeBindingsBridge, IDefaultBindGlobal
{
    readonly INativeBindingsBridgeInternal platform = new NativeBindingsAndroidBridge(bindings);

    public NativeBindingsAndroidBridge? Android => platform as NativeBindingsAndroidBridge;

    public NativeNotificationPermissionState HasNotificationsPermission() => Run().HasNotificationsPermission();
    public void OpenAppSystemSettings() => Run().OpenAppSystemSettings();
    public void OpenAppSystemSettings2() => Run().OpenAppSystemSettings2();
    public void TestCode() => Run().TestCode();

    /// <summary>
    /// The compiler fills in the calling member's name, so OpenAppSystemSettings logs "Run
    /// OpenAppSystemSettings"; call it directly from the operation and pass no argument.
    /// </summary>
    INativeBindingsBridgeInternal Run([System.Runtime.CompilerServices.CallerMemberName] string operation = "")
    {
        EngineConsole.Log("Run " + operation);
        return platform;
    }
}
