using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.OAuth;

/// <summary>What the gateways of all providers with a sign-in page have in common.</summary>
public abstract class OAuthGateway(string? appId, bool isDev)
{
    const string accessDenied = "access_denied";

    protected string? AppId { get; } = appId;
    protected bool IsDev { get; } = isDev;
    /// <summary>Where a browser brings its answer.</summary>
    protected int Port { get; } = HttpExtentions.GetRandomUnusedPort();
    protected abstract IOAuthController Controller { get; }
    protected abstract string MissingClientIdMessage { get; }

    public void Init(Action<Result>? onInit) =>
        onInit?.Invoke(string.IsNullOrEmpty(AppId) ? Result.ErrorResult(MissingClientIdMessage) : Result.SuccessResult(null));

    /// <summary>A refusal may be that of an account which the page remembers, so the page is tried once more without it.</summary>
    public void Login(Action<Result>? onLogin, string?[]? scopes, CancellationToken token) => InnerLogin(result =>
    {
        if (result.ErrorMessage != accessDenied)
        {
            onLogin?.Invoke(result);
            return;
        }
        Log.Trace($"{accessDenied} error in {GetType().Name}. Doing relogin");
        Logout();
        InnerLogin(onLogin, scopes, token);
    }, scopes, token);

    public void Logout() => Controller.Logout();

    public abstract OAuthConnectionSettings CreateOAuthSettings(string?[]? scopes);

    /// <summary>The login data in what the page has granted.</summary>
    protected abstract Result Read(OAuthTokenData? granted);

    /// <summary>The sign-in pages of practice accounts lie with the account service.</summary>
    protected string PageAt(string path) => ServiceAddress.Of(HttpExtentions.BuildHost(IsDev, sandbox: null), path).AbsoluteUri;

    void InnerLogin(Action<Result>? onLogin, string?[]? scopes, CancellationToken token) => Controller.Login(
        CreateOAuthSettings(scopes),
        answer => onLogin?.Invoke(answer.Success ? Read(answer.Data) : new() { Cancelled = answer.Cancelled, ErrorMessage = answer.ErrorMessage }),
        token);
}
