using Quillfen.Stratum.Logging;

namespace Halden.App.ExternalSdks;

/// <summary>Prepares the start of the services of others: adverts, attribution, notifications.</summary>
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
