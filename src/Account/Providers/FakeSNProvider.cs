/*
 * Provides a development login that contacts no network. DoInit copies the id and name from the
 * parameters into JSON, and DoLogin returns that same data as a success. The factory supplies no
 * gateway, since nothing here needs a page or a package.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Providers;

/// <summary>For development: signs in with any id, as if a social network had confirmed it.</summary>
public sealed class FakeSNProvider : Provider
{
    public FakeSNProvider(Factory factory) : base(factory, ProviderType.FakeSN) =>
        Permission = new FakePermissionController(this);

    protected override async MarloTask<InitAndLoginResult> DoInit(Platform platform, JObject? applicationData, InitAndLoginParams initParams)
    {
        // Parameters of another type become null here, which leads to empty data instead of a cast
        // exception.
        var account = initParams as FakeSNProviderInitAndLoginParams;
        var data = new JObject();
        // A blank id or name is left out of the data entirely, so a reader must expect either key
        // to be missing: the id "  " adds no "uid".
        if (!string.IsNullOrWhiteSpace(account?.UserId)) data["uid"] = account.UserId;
        if (!string.IsNullOrWhiteSpace(account?.UserName)) data["name"] = account.UserName;
        return InitAndLoginResult.With(data);
    }

    /// <summary>
    /// Passes on what DoInit stored without checking it, so a login with no id also succeeds.
    /// </summary>
    protected override async MarloTask<InitAndLoginResult> DoLogin(InitAndLoginResult initResult, CancellationToken token) =>
        new() { Success = true, Data = initResult.Data };
}

public sealed class FakeSNProviderInitAndLoginParams(string? userId = null, string? userName = null) : InitAndLoginParams(ProviderType.FakeSN, LoginType.Common)
{
    public string? UserId { get; } = userId;
    public string? UserName { get; } = userName;
}

public sealed class FakeSNProviderFactory(Factory factory) : IProviderFactory
{
    public IProviderGateway? CreateGateway(ProviderCommonComponents? common) => null;
    public ISocialProviderInner CreateProvider() => new FakeSNProvider(factory);
    /// <summary>
    /// Parameters made by the factory carry a fixed id and no name, so the resulting data has "uid"
    /// but no "name".
    /// </summary>
    public InitAndLoginParams CreateInitParams(LoginType loginType) => new FakeSNProviderInitAndLoginParams("default_user_id");
}
