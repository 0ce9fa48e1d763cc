using Engine;
using Quillfen.Stratum.Logging;

namespace Halden.App.ExternalSdks;

/// <summary>The system's question whether the player may be tracked.</summary>
public interface IUniqueAdsIDPermissionBridge
{
    bool NeedToAskPermission();
    void RequestUserPermission();
    PermissionStatus GetAuthorizationTrackingStatus();

    bool IsQuestionOpen => GetAuthorizationTrackingStatus() == PermissionStatus.NOT_DETERMINED && NeedToAskPermission();

    async Task Ask(TimeSpan patience)
    {
        RequestUserPermission();
        var waited = await WaitForAnswer(patience);
        EngineConsole.Log($"idfa waiting time: {waited.TotalMilliseconds}");
    }

    /// <summary>Goes on with the answer, at the latest after the given game time; the result is the time waited.</summary>
    async Task<TimeSpan> WaitForAnswer(TimeSpan timeout)
    {
        var clock = Loop.Current.Clock;
        double start = clock.Scaled;
        var waited = TimeSpan.Zero;
        while (GetAuthorizationTrackingStatus() == PermissionStatus.NOT_DETERMINED)
        {
            await Wait.NextFrame();
            waited = TimeSpan.FromSeconds(clock.Scaled - start);
            if (waited <= timeout) continue;
            EngineConsole.LogError("Idfa permission timeout reached");
            break;
        }
        return waited;
    }
}
