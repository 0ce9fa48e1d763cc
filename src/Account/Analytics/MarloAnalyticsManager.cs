/*
 * Stamps events with data of the signed-in player by putting AddParameters into the manager's list
 * of common parameters. Init has to run first, since it supplies the player data and adds that
 * entry; from then on AnalyticsManager calls it for each event, after the required parameters are
 * set. AddParameters also keeps OnValidate subscribed between stamps, which logs when a reserved
 * key is added by other code. UnInit takes both away again.
 */
using Quillfen.Kinlay.Backend;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.Logging;

namespace Quillfen.Kinlay.Analytics;

/// <summary>
/// Adds what is known of the signed-in player to every event, and logs an error when others add the same by hand.
/// </summary>
public sealed class MarloAnalyticsManager(IAnalyticsManager analyticsManager) : IMarloExernalComponent
{
    /// <summary>
    /// Compared with the key as written, case included. A key that Stamp adds belongs here if
    /// others are to be warned off it.
    /// </summary>
    static readonly string[] marloReservedKeys =
    [
        "sex", "env", "uid", "email", "age", "level", "partner", "solvency", "site", "visits", "subenv",
        "currency_soft", "currency_hard", "country", "platform",
    ];

    /// <summary>
    /// The manager's own list, not a copy, so that what Init adds is seen by SendEvent. A missing
    /// list throws on construction rather than at the first event.
    /// </summary>
    readonly List<Action<IAnalyticsEvent>> commonParameters =
        analyticsManager.CommonEventParameters ?? throw new MarloException("_analyticsManager.CommonEventParameters must not be null!");
    /// <summary>
    /// Both are null until Init, which is enough because AddParameters is not in the list before
    /// then.
    /// </summary>
    IMarloServerData serverData = null!;
    IKinlaySDK kinlay = null!;

    public void Init(IMarloManager manager)
    {
        serverData = manager.ServerData;
        kinlay = manager.Kinlay;
        // Each sign-in comes here, and a field that is added twice fails its event.
        if (!commonParameters.Contains(AddParameters)) commonParameters.Add(AddParameters);
    }

    public void UnInit()
    {
        AnalyticsValidationRules.OnValidate -= OnValidate;
        commonParameters.Remove(AddParameters);
    }

    void AddParameters(IAnalyticsEvent analyticsEvent)
    {
        // Unsubscribed while Stamp runs, or its own keys would be logged as added by hand.
        // Removing an absent handler does nothing, and removing before adding keeps it subscribed
        // once however many events pass.
        AnalyticsValidationRules.OnValidate -= OnValidate;
        if (analyticsEvent is ValidatedAnalyticsEvent validated) Stamp(validated, serverData.Social!.User!);
        else MarloVerify.Error("AnalyticsEventTypeIsValidated", "Please use ValidatedAnalyticsEvent as base class for your project analytics events");
        AnalyticsValidationRules.OnValidate += OnValidate;
    }

    /// <summary>
    /// Most values are added without override, so an event that already has a uid or level, for
    /// instance, throws here and is not sent. The setters check ranges too: an age has to be within
    /// 0 to 255.
    /// </summary>
    void Stamp(ValidatedAnalyticsEvent target, MarloUser user)
    {
        var provider = kinlay.Provider!;
        bool isDevice = provider.Id is ProviderType.Guest or ProviderType.GameCenter or ProviderType.Google or ProviderType.Viber;
        string environment = kinlay.Platform.ConvertToMarloEnv()!;
        // The four device providers share one site name; the others go by their own.
        target.SetSite(isDevice ? "MobileDevice" : provider.Name);
        target.SetUid(user.Id!);
        // Replaces the environment that SetRequiredParamerters has stored from the configuration.
        target.SetMarloEnvironment(environment);
        target.SetSex((SexTypeLimit)user.Sex);
        target.SetAge(user.GetAge());
        target.SetLevel(user.Level);
        if (!string.IsNullOrEmpty(user.Partner)) target.SetPartner(user.Partner);
        if (!string.IsNullOrEmpty(kinlay.ClientType)) target.SetSubEnvironment(kinlay.ClientType);
        // Seconds since 1970 in UTC. The epoch carries the UTC kind, so 86400 is sent as "86400"
        // in any time zone; 0 or less is left out.
        if (user.RegDate > 0) target.SetRegDate(DateTime.UnixEpoch.AddSeconds(user.RegDate));
        if (!string.IsNullOrEmpty(user.Email)) target.SetEmail(user.Email);
        if (user.MarloFlags is { } flags)
        {
            target.SetVisits(flags.Visits);
            target.SetSolvency(flags.Solvency);
        }
        // The order matters: hard currency first, then soft.
        long[] currencies = user.GetCurrenciesForStat();
        target.SetHardCurrency(currencies[0]);
        target.SetSoftCurrency(currencies[1]);
        // Added directly, without the checks of key and length, and replaces a country set by
        // hand.
        if (!string.IsNullOrEmpty(user.Country)) target.AddEventParameterCommon("country", user.Country, "/pd16", canOverride: true);
        target.AddEventParameterCommon("platform", environment, "/pd16", canOverride: true);
    }

    void OnValidate(ValidatedAnalyticsEvent analyticsEvent, string key, object value, string postfix)
    {
        // It only logs; the value still goes on to be stored.
        if (!marloReservedKeys.Contains(key)) return;
        MarloHelper.Log($"Stop manually adding parameter \"{key}\" in StatEvent (type=\"{analyticsEvent.EventType}\")! "
            + $"{nameof(MarloAnalyticsManager)} adds it automatically.", LogLevel.Error);
    }
}

public static class MarloAnalyticsExtension
{
    /// <summary>Has to be called before the sign-in.</summary>
    public static void SetAnalytics(this MarloManagerInitParams initParams, IAnalyticsManager analyticsManager) =>
        MarloExternalComponentsHelper.Add(new MarloAnalyticsManager(analyticsManager));
}
