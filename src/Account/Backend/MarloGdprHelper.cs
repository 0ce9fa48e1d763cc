/*
 * Decides whether a consent window has to precede a sign-in. ShouldShowGdprWindow first looks at
 * the player's stored acceptance, then at a forced test answer, and only then calls IsGdprEnabled.
 * That one answers from storage where it can; otherwise it asks the account service and stores a
 * successful answer for the next call.
 */
using Engine;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Backend;

/// <summary>Whether the player has to consent before signing in, and whether they did.</summary>
public sealed class MarloGdprHelper(
    IMarloGdprStorage storage, IGdprEnabledCheckHelper kinlayGdpr, MarloCheckDomainAvailability domains) : IDefaultBindGlobal
{
    public IMarloGdprStorage Storage { get; set; } = storage;
    public IGdprEnabledCheckHelper KinlayGdpr { get; } = kinlayGdpr;
    /// <summary>For tests: the answer of <see cref="ShouldShowGdprWindow"/>.</summary>
    public bool? TEST_ShouldShowGdprWindow_RESULT { get; set; }

    public bool IsGdprAccepted
    {
        get => Storage.IsGdprAccepted;
        set => Storage.IsGdprAccepted = value;
    }

    /// <summary>Fails when nobody can tell: then nothing is known, and nothing may be stored.</summary>
    public async MarloTask<bool> ShouldShowGdprWindow(
        int projectId, ProviderType providerType, string? clientType, bool isDev, string[]? skuItems,
        IRequestResponseManager? httpManager, CancellationToken token)
    {
        // Acceptance comes before the test answer, so a forced true has no effect once the player
        // has accepted.
        if (IsGdprAccepted) return false;
        if (TEST_ShouldShowGdprWindow_RESULT is { } forced) return forced;
        var result = await IsGdprEnabled(projectId, providerType, clientType, isDev, skuItems, httpManager, token);
        return result.ErrorMessage == null ? result.IsGdprEnabled : throw new MarloException("The consent check failed: " + result.ErrorMessage);
    }

    public async MarloTask<GdprCheckResult> IsGdprEnabled(
        int projectId, ProviderType providerType, string? clientType, bool isDev, string[]? skuItems,
        IRequestResponseManager? httpManager, CancellationToken token)
    {
        // A stored false counts as known just like a stored true; only null leads to a request.
        // Cancellation is not looked at for a stored answer.
        if (Storage.IsGdprEnabled(projectId, providerType, clientType, isDev) is { } known)
        {
            MarloHelper.Log("Getting result from storage", LogLevel.Debug);
            return new(known, null);
        }
        token.ThrowIfCancellationRequested();
        var http = MarloHttpConnection.Over(httpManager, domains);
        var answer = await KinlayGdpr.GdprEnabledCheck(http, projectId, providerType, clientType, skuItems, isDev, token);
        // A failed check is not stored, so the next call asks the service again instead of
        // repeating a guess.
        if (answer.Success) Storage.SetGdprEnabled(projectId, providerType, clientType, isDev, answer.Data);
        // A null message is what tells ShouldShowGdprWindow that the answer counts. A failure
        // without a message therefore gets a text, or its Data would pass for a real answer.
        return new(answer.Data, answer.Success ? null : answer.ErrorMessage ?? "no reason given");
    }

    /// <summary>
    /// This forgets the player's acceptance as well as the stored answers, in both storages of this
    /// namespace.
    /// </summary>
    public void ClearCache() => Storage.ClearCache();
    public void OverrideCurrency(string? currency) => KinlayGdpr.OverrideCurrency(currency);
}

public readonly record struct GdprCheckResult(bool IsGdprEnabled, string? ErrorMessage);
