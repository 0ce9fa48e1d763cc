using Quillfen.Stratum.Logging;

namespace Halden.App.ExternalSdks;

/// <summary>Starts the services of others: adverts, attribution, notifications. None of them exists on a desktop yet.</summary>
public static class ExternalSdkInitializer
{
    static readonly TimeSpan longestQuestion = TimeSpan.FromSeconds(2);

    /// <summary>Asks for the permissions that the services need before they start.</summary>
    public static async Task PreInit(IUniqueAdsIDPermissionBridge bridge)
    {
        if (bridge.IsQuestionOpen) await bridge.Ask(longestQuestion);
        EngineConsole.Log("End request start up permissions");
    }
}
