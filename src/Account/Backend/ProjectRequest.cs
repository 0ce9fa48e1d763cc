using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;

namespace Quillfen.Kinlay.Backend;

/// <summary>What the client says of itself when it asks for a session.</summary>
static class ProjectRequest
{
    /// <param name="loginData">What the kind of account contributes.</param>
    public static JObject Make(JToken? loginData, InitAndLoginParams authParams, IKinlaySDK sdk, MarloManagerInitParams initParams)
    {
        var request = Expect(loginData);
        request.Merge(PrepareAuthParamsForServer(authParams, sdk, initParams));
        if (!request.ContainsKey("device_id")) request["device_id"] = initParams.Factory.Device.DeviceIdObfuscated;
        if (initParams is { Dev: true, MobileParams.Sandbox.Length: > 0 }) request["dev_host_prefix"] = initParams.MobileParams.Sandbox + "-";
        return request;
    }

    /// <summary>Asks to link the account that has just logged in to the one that is signed in.</summary>
    /// <param name="requestAuth">Of the one that is signed in.</param>
    public static JObject MakeMerge(JToken? loginData, InitAndLoginParams authParams, IKinlaySDK sdk, MarloManagerInitParams initParams, string requestAuth)
    {
        var prepared = PrepareAuthParamsForServer(authParams, sdk, initParams);
        var request = new JObject();
        if (prepared["project_extra"] is JObject extra)
        {
            if (extra["marlo_related"] is JObject related) request.Merge(related);
            extra.Remove("marlo_related");
            request["merge_extra_data"] = extra;
            if (request.Remove("gdpr_accepted")) request["gdpr"] = 1;
            prepared.Remove("project_extra");
        }
        var login = Expect(loginData);
        login.Merge(prepared);
        request["auth_params"] = new JArray(login);
        request["request_auth"] = requestAuth;
        if (authParams.ForceMergeError) request["conflict"] = 1;
        return request;
    }

    /// <summary>How the page for sign-ins in a browser calls a network.</summary>
    public static string? CodeOf(ProviderType provider) => provider switch
    {
        ProviderType.Vkontakte => "vk",
        ProviderType.Odnoklassniki => "ok",
        ProviderType.MyWorld => "mw",
        ProviderType.Facebook => "fb",
        _ => null,
    };

    static JObject Expect(JToken? loginData) => loginData switch
    {
        null => [],
        JObject data => data,
        _ => throw new ArgumentNullException(nameof(loginData), "WTF! Got login data as JToken:" + loginData.Type),
    };

    static JObject PrepareAuthParamsForServer(InitAndLoginParams authParams, IKinlaySDK sdk, MarloManagerInitParams initParams)
    {
        var request = new JObject();
        if (ExtraOf(authParams, initParams) is { HasValues: true } extra) request["project_extra"] = extra;
        request["project"] = initParams.ProjectId;
        request["provider"] = (int)authParams.Provider;
        request["platform"] = (int)sdk.Platform;
        request["distr"] = (int)sdk.Distr;
        if (initParams.Version != null) request["version"] = initParams.Version.ToString();
        if (!string.IsNullOrEmpty(sdk.ClientType)) request["client_type"] = sdk.ClientType;
        request["us_version"] = sdk.ApiVersion.ToString(3);
        if ((initParams.DeviceLocale ?? MarloLocaleGetter.Locale) is { } culture) request["locale"] = culture.ToMarloString();
        if (authParams.ForceAuthFailure) request["force_failure"] = 1;
        return request;
    }

    /// <summary>The caller's data, with what the player has agreed to.</summary>
    static JObject ExtraOf(InitAndLoginParams authParams, MarloManagerInitParams initParams)
    {
        var extra = (JObject?)authParams.ExtraProjectData?.DeepClone() ?? [];
        var related = extra["marlo_related"] as JObject ?? [];
        if (initParams.Gdpr.IsGdprAccepted) related["gdpr_accepted"] = 1;
        if (authParams.CancelGdprRemoval) related["cancel_removal"] = 1;
        if (extra["webgl"] is { } webgl)
        {
            related["webgl"] = webgl;
            extra.Remove("webgl");
        }
        if (related.HasValues) extra["marlo_related"] = related;
        return extra;
    }
}
