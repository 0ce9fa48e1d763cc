using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Providers;

/// <summary>Signs in with an account that belongs to the device.</summary>
public sealed class GuestProvider : Provider
{
    public GuestProvider(Factory factory) : base(factory, ProviderType.Guest) =>
        Permission = new GuestPermissionController(this);

    protected override async MarloTask<InitAndLoginResult> DoInit(Platform platform, JObject? applicationData, InitAndLoginParams initParams)
    {
        if (initParams is GuestProviderInitAndLoginParams) return InitAndLoginResult.SuccessResult();
        string message = $"{GetType().FullName} requires {nameof(GuestProviderInitAndLoginParams)} "
            + $"instead of {nameof(InitAndLoginParams)} for the authorization";
        Log.Error(message);
        return InitAndLoginResult.Failed(message);
    }

    protected override async MarloTask<InitAndLoginResult> DoLogin(InitAndLoginResult initResult, CancellationToken token)
    {
        if (InitParams is not GuestProviderInitAndLoginParams { UserName: var name })
            throw new ArgumentException($"Expected type {nameof(GuestProviderInitAndLoginParams)}", initResult.ToString());
        var data = new JObject();
        if (!string.IsNullOrEmpty(name)) data["guest_name"] = name;
        return InitAndLoginResult.With(data);
    }
}
