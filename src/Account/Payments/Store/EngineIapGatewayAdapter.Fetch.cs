/*
 * Merges requests for products into few gateway calls and turns the gateway's events and callbacks
 * into tasks. Initialize, UpdatePending and GetProductData all go through FetchAdditionalProducts,
 * which queues the ids, waits for the gateway to start, then for a pending purchase or running
 * fetch, and lets FetchQueue send what is left. The gateway's events complete the initialization,
 * its callback completes fetchTask. No lock guards these fields, so the steps between two awaits
 * must not run on several threads at once.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments.Store;

// One start and one fetch run at a time. Later callers join them, or queue their products for the next fetch.
public sealed partial class EngineIapGatewayAdapter
{
    readonly SortedSet<string> fetchQueue = new(StringComparer.Ordinal);
    /// <summary>
    /// Null before the first start. A finished one stays here until the next start replaces it.
    /// </summary>
    MarloTaskCompletionSource<Result>? initialization;
    /// <summary>
    /// What the latest start asked for, so that its callers need not fetch the same ids again.
    /// </summary>
    string[] initializationSkus = [];
    /// <summary>The running fetch or the last one, and what it asks for.</summary>
    MarloTask<Result> fetchTask = MarloTasksUtilities.GetCompletedTask(Result.SuccessResult(null));
    string[] fetchSkus = [];
    /// <summary>
    /// Tells a caller who wants the known products refreshed whether joining the running fetch is
    /// enough.
    /// </summary>
    bool fetchIncludesExisting;

    public event Action? OnReady;

    public bool IsReady => gateway.IsInitialized;
    bool IsInitializing => initialization?.ResultTask.Status == MarloTaskStatus.Pending;
    bool IsFetching => fetchTask.Status == MarloTaskStatus.Pending;

    public IMarloTask<Result> Initialize(string[]? sku)
    {
        string status = IsReady ? "ready" : IsInitializing ? "already initializing" : "new init";
        Log.Trace($"{name} Initialize({sku?.Length} sku). status = {status}");
        return FetchAdditionalProducts(sku ?? [], includeExisting: false);
    }

    /// <summary>
    /// Returns at once and only logs the result. The fetch is what makes the purchase package
    /// deliver its unconfirmed purchases again.
    /// </summary>
    public void UpdatePending(string[]? sku)
    {
        Log.Trace($"{name} UpdatePending({sku?.Length ?? 0} sku).");
        FetchAdditionalProducts(sku ?? [], includeExisting: true)
            .Done(result => Log.Trace($"{name}.UpdatePending {(result.Success ? "is done" : "failed with message: " + result.ErrorMessage)}"))
            .Fail(error => Log.Exception(error));
    }

    public async IMarloTask<RequestSKUResult> GetProductData(string[]? sku)
    {
        Log.Trace($"{name} GetProductData(length={sku?.Length})");
        if (sku is not { Length: > 0 }) return new(true, []);
        List<ISKUInfo> known = IsReady ? [.. gateway.GetAllSku(sku)] : [];
        // With "a" known, a request for "a" and "b" fetches only "b". Products that are not for
        // sale never count as known, so they are asked for each time.
        string[] missing = [.. sku.Except(known.Select(info => info.productId))];
        string? error = null;
        if (missing.Length > 0)
        {
            var fetch = await FetchAdditionalProducts(missing, includeExisting: false);
            if (fetch.Success) known.AddRange(gateway.GetAllSku(missing));
            error = fetch.ErrorMessage;
        }
        var infos = known.DistinctBy(info => info.productId).OrderBy(info => info.productId, StringComparer.Ordinal);
        // After a failed fetch the products known before are still returned, together with the
        // error.
        return new(string.IsNullOrEmpty(error), [.. infos], error);
    }

    /// <param name="includeExisting">The known products are fetched too, so there is a fetch even for an empty list.</param>
    async MarloTask<Result> FetchAdditionalProducts(string[] sku, bool includeExisting)
    {
        // Such a call succeeds without even starting the gateway.
        bool isIdle = sku.Length == 0 && !includeExisting;
        string call = $"{name} FetchAdditionalProducts(length={sku.Length}";
        Log.Trace($"{call}, includeExisting={includeExisting}){(isIdle ? " list is empty, skipping..." : "")}");
        if (isIdle) return Result.SuccessResult(null);

        var asked = sku.Where(id => !string.IsNullOrEmpty(id));
        // Leaves out what the running fetch already covers: while it asks for "a" and "b", a
        // request for "b" and "c" adds only "c".
        string[] wanted = [.. asked.Except(IsFetching ? fetchSkus : []).Order(StringComparer.Ordinal)];
        if (IsFetching && wanted.Length == 0 && (!includeExisting || fetchIncludesExisting)) return await fetchTask;
        // Queued before any waiting, so that a fetch begun by another caller in the meantime takes
        // these ids along.
        fetchQueue.UnionWith(wanted);

        if (!IsReady)
        {
            Log.Trace($"{call}): WaitForInitialization");
            var start = await WaitForInitialization(wanted);
            if (!start.Success) return start;
            Log.Trace($"{call}): init complete");
            // The start has fetched its own ids. If it asked for "a" and this call wants "a" and
            // "b", only "b" is left to fetch.
            fetchQueue.ExceptWith(initializationSkus);
            if (wanted.All(initializationSkus.Contains))
            {
                Log.Trace($"{name} FetchAdditionalProducts - all SKU was requested during init");
                return start;
            }
        }
        // Checked again after each wait, because another caller may have resumed first and begun a
        // new fetch.
        while (awaited != null || IsFetching)
        {
            Log.Trace(awaited != null ? $"{name} WaitForPurchase." : $"{call}): another fetch in progress. Waiting");
            if (awaited != null) await awaited.Report.ResultTask;
            else await fetchTask;
        }
        // With an empty queue another caller has fetched this one's products with its own.
        return await (fetchQueue.Count > 0 || includeExisting ? FetchQueue(includeExisting) : fetchTask);
    }

    async MarloTask<Result> FetchQueue(bool includeExisting)
    {
        if (includeExisting) fetchQueue.UnionWith(gateway.GetAllSku(null).Select(info => info.productId));
        var fetch = new MarloTaskCompletionSource<Result>();
        // No await lies between the caller's last check and this line, so two fetches cannot begin
        // side by side.
        fetchTask = fetch.ResultTask;
        // A copy, as the queue is emptied next and then collects ids for the following fetch.
        fetchSkus = [.. fetchQueue];
        fetchIncludesExisting = includeExisting;
        fetchQueue.Clear();
        try
        {
            gateway.FetchAdditionalProducts(fetchSkus, error =>
                fetch.TrySetValue(string.IsNullOrEmpty(error) ? Result.SuccessResult(null) : Result.ErrorResult(error)));
        }
        catch (Exception error)
        {
            // Releases those who wait on fetchTask and ends IsFetching; otherwise later callers
            // would wait forever.
            fetch.TryCancelTask();
            return Result.ErrorResult(error.Message, data: new JArray(error.ToString()));
        }
        return await fetch.ResultTask;
    }

    async MarloTask<Result> WaitForInitialization(string[] skus)
    {
        if (IsReady) return Result.SuccessResult(null);
        if (IsInitializing) Log.Trace($"{name}.WaitForInitialization: init already in progress. waiting...");
        else await StartGateway(skus);
        // Kept before the await, since another caller's start may replace the field meanwhile.
        string[] tried = initializationSkus;
        var result = await initialization!.ResultTask;
        // A failure counts for a caller if the start included any of its ids. When a start with
        // "a" fails, a caller with "a" and "b" gets that failure, while one with only "b" tries a
        // start of its own.
        if (result.Success || skus.Length == 0 || skus.Any(tried.Contains)) return result;
        Log.Trace($"{name}.WaitForInitialization: init failed, but we have other list of skus to init with. Lets try...");
        return await WaitForInitialization(skus);
    }

    async MarloTask StartGateway(string[] skus)
    {
        Log.Trace($"{name}.WaitForInitialization: make new init");
        // Both fields are set before the gateway is called, so that callers arriving during its
        // await join this start.
        initialization = new();
        initializationSkus = skus;
        try
        {
            await gateway.Initialize(skus);
        }
        catch (Exception error)
        {
            // No event will come: those who have joined get a failure, and the next caller starts anew.
            initialization.TrySetValue(Result.ExceptionResult(error));
            throw;
        }
    }

    void GatewayOnInitializedSuccess()
    {
        // True also when a failure has already completed this start; a success that comes later
        // must not complete it twice.
        if (!IsInitializing)
        {
            Log.Trace($"{name} Native Init Finished, but we are not wating for it, so just ignoring.");
            return;
        }
        Log.Trace($"{name} Native Init Finished");
        initialization!.SetValue(Result.SuccessResult(null));
        OnReady?.Invoke();
    }

    void GatewayOnInitializeFailed(string error)
    {
        Log.Trace($"{name} Native Init failed: {error}{(IsInitializing ? "" : ", but we are not wating for it, so just ignoring.")}");
        // Does nothing before the first start, and a late failure leaves an earlier result as it
        // is.
        initialization?.TrySetValue(Result.ErrorResult(error));
    }
}
