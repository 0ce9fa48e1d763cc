using Engine;
using Halden.Services.Ads;
using Halden.Services.Attribution;
using Halden.Services.Reminders;
using Quillfen.Stratum.Logging;

namespace Halden.App.ExternalSdks;

/// <summary>Prepares the start of the services of others: adverts, attribution, notifications.</summary>
public static class ExternalSdkInitializer
{
    static readonly TimeSpan longestQuestion = TimeSpan.FromSeconds(2);
    static readonly IUniqueAdsIDPermissionBridge uniqueAdsIDPermissionBridge = new UniqueAdsIDPermissionBridge();

    // Tests run one game after another in a process.
    [ThreadStatic] static WeakReference<Scope?>? initialized;

    /// <summary>Asks for the permissions that the services need before they start.</summary>
    public static Task PreInit() => PreInit(uniqueAdsIDPermissionBridge);

    /// <inheritdoc cref="PreInit()"/>
    public static async Task PreInit(IUniqueAdsIDPermissionBridge bridge)
    {
        if (bridge.IsQuestionOpen) await bridge.Ask(longestQuestion);
        EngineConsole.Log("End request start up permissions");
    }

    public static Task<TimeSpan> WaitUntilPermissionPopupHandledOrTimeout(TimeSpan timeout) =>
        uniqueAdsIDPermissionBridge.WaitForAnswer(timeout);

    /// <summary>Starts adverts and attribution, once.</summary>
    public static void Init()
    {
        if (initialized != null && initialized.TryGetTarget(out var game) && game == TheGame.globalProjectContainer)
        {
            EngineConsole.LogError("SDKs were already initialized");
            return;
        }
        initialized = new(TheGame.globalProjectContainer);
        EngineConsole.Log("Start initializing external SDKs after Pre init");
        TheGame.GetClass<AdsController>().StartSdk();
        EngineConsole.Log("Start attribution");
        TheGame.GetClass<AdjustController>().Init();
    }

    public static void InitNotifications()
    {
        EngineConsole.Log("Start local notifications");
        TheGame.GetClass<PushNotificationController>().InitializeNotifications();
    }
}
