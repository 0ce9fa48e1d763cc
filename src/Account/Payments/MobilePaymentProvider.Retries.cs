using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

// When the store is asked again for unfinished purchases. One such update is planned at a time, and the earliest wish wins.
public abstract partial class MobilePaymentProvider
{
    readonly IKinlayTimer timer;
    readonly MobilePaymentTimeSettings timeSettings;
    TimeSpan? updatePlannedTime;
    CancellationTokenSource? resumeWait;
    int retryIndex;
    /// <summary>An earlier run may have left purchases of any product; set until an update of all products has run.</summary>
    bool shouldUpdateEntireSkuList = true;

    public void RefreshUpdateAfterTryLaterSec() => retryIndex = 0;

    /// <summary>Makes the store report its unfinished purchases again: of all products, or of the pending ones.</summary>
    protected abstract void RequestUpdatePendingPurchases(bool shouldUpdateAllSku);

    protected override void DoKinlayAuthorizedWithSuccess()
    {
        base.DoKinlayAuthorizedWithSuccess();
        retryIndex = 0;
        bool mayHaveUnfinished = shouldUpdateEntireSkuList || PendingProducts.Count > 0;
        if (LastInitResult is { Success: true } && mayHaveUnfinished) DoServerUpdateLater(timeSettings.UpdateAfterAuthorize, "onAuthSuccess");
    }

    void RetryLater(string reason) => DoServerUpdateLater(UpdateAfterServerResponseErrorInterval(), reason);

    /// <summary>Each call moves on to the next, longer one.</summary>
    float UpdateAfterServerResponseErrorInterval()
    {
        float[] delays = timeSettings.UpdateAfterServerResponseErrors;
        float delay = delays[Math.Min(retryIndex, delays.Length - 1)];
        retryIndex++;
        return delay;
    }

    void DoServerUpdateLater(float seconds, string reason)
    {
        var wanted = timer.Now + TimeSpan.FromSeconds(seconds);
        if (updatePlannedTime is { } planned)
        {
            double left = (planned - timer.Now).TotalSeconds;
            if (planned <= wanted)
            {
                Log.Trace($"{Kind}.DoServerUpdateLater(time left = {left}, reason = {reason}): timer already ticking waiting for update");
                return;
            }
            Log.Trace($"{Kind}.DoServerUpdateLater(sec = {seconds}, time left = {left}, reason = {reason}): updating timer");
        }
        updatePlannedTime = wanted;
        string call = $"{Kind}.DoServerUpdateLater(sec={seconds},reason={reason}";
        UpdateAt(wanted, call).Fail(error => Log.Exception(error, call + " got exception!"));
    }

    /// <param name="call">The beginning of its lines in the log.</param>
    async MarloTask UpdateAt(TimeSpan time, string call)
    {
        await timer.Wait(time);
        if (updatePlannedTime != time) return;
        updatePlannedTime = null;
        if (!Initialized || !AuthorizedSuccess)
        {
            Log.Trace(call + ") time has come, but you are not authorized");
            return;
        }
        Log.Trace(call + ") time has come! UpdatingPendingPurchases...");
        bool shouldUpdateAllSku = shouldUpdateEntireSkuList;
        shouldUpdateEntireSkuList = false;
        RequestUpdatePendingPurchases(shouldUpdateAllSku);
    }

    /// <summary>Who comes back from the store's window without a report may have paid all the same.</summary>
    void OnApplicationResumed()
    {
        retryIndex = 0;
        if (!buyInProgress) return;
        resumeWait?.Cancel();
        resumeWait = new();
        var patience = TimeSpan.FromSeconds((int)timeSettings.UpdateAfterOnResumed);
        MarloTasksUtilities.Delay(patience, resumeWait.Token).Done(() =>
        {
            string finding = buyInProgress
                ? "but still purchase in progress. Let's force updatePending..."
                : "no purchasess in progress, thats ok.";
            Log.Trace($"{Kind}.OnApplicationResumed(). passed {timeSettings.UpdateAfterOnResumed} seconds after resume, {finding}");
            if (buyInProgress) DoServerUpdateLater(0, "OnApplicationResumed() perhapse buyprogress stucked");
        });
    }
}
