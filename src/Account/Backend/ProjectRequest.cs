using Newtonsoft.Json;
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
        if (loginData is not (null or JObject)) throw new ArgumentNullException(nameof(loginData), "WTF! ServerAuthorize got jtokenData as JToken:" + loginData.Type);
        var request = (JObject?)loginData ?? [];
        request.Merge(PrepareAuthParamsForServer(authParams, sdk, initParams));
        if (!request.ContainsKey("device_id")) request["device_id"] = initParams.Factory.Device.DeviceIdObfuscated;
        if (initParams is { Dev: true, MobileParams.Sandbox.Length: > 0 }) request["dev_host_prefix"] = initParams.MobileParams.Sandbox + "-";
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
        request["locale"] = (initParams.DeviceLocale ?? MarloLocaleGetter.Locale).ToMarloString();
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
