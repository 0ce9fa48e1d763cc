using System.Text;
using Engine;
using Quillfen.Kinlay.Providers.Apple;

namespace Quillfen.Kinlay.Providers.Practice;

/// <inheritdoc cref="IAppleSignInManager"/>
public sealed class PracticeIdManager(PracticeSignIn account) : IAppleSignInManager, IDefaultBindGlobal
{
    public const bool IsSupported = true;
    const string domain = "practice";

    readonly Queue<Action> answers = [];

    public bool IsCurrentPlatformSupported => IsSupported;
    /// <summary>Never called: nobody can take a practice account away.</summary>
    public Action<string>? CredentialsRevokedCallback { get; set; }

    public void GetCredentialState(string userId, Action<CredentialState> onState, Action<AppleError> onError) =>
        Answer(account.SignInSilently()!, onError, grant => onState(grant.User == userId ? CredentialState.Authorized : CredentialState.NotFound),
            onWrongKey: () => onState(CredentialState.NotFound)).Forget();

    public void QuickLogin(Action<ICredential> onCredential, Action<AppleError> onError) =>
        Answer(account.SignInSilently()!, onError, grant => onCredential(CredentialOf(grant)),
            onWrongKey: () => onError(new((int)AuthorizationErrorCode.Canceled, domain, "No credentials available for login."))).Forget();

    public void LoginWithAppleId(LoginOptions options, Action<ICredential> onCredential, Action<AppleError> onError) =>
        Answer(account.SignIn(), onError, grant => onCredential(CredentialOf(grant))).Forget();

    public void Update()
    {
        while (answers.TryDequeue(out var answer)) answer();
    }

    async Task Answer(Task<PracticeGrant?> asking, Action<AppleError> onError, Action<PracticeGrant> onGrant, Action? onWrongKey = null)
    {
        Action answer = () => onError(new((int)AuthorizationErrorCode.Failed, domain, "The account service cannot be reached."));
        try
        {
            var grant = await asking;
            if (grant == null) answer = () => onError(new((int)AuthorizationErrorCode.Canceled, domain, "The player has cancelled."));
            else if (grant.Verdict == KeyVerdict.Accepted) answer = () => onGrant(grant);
            else if (grant.Verdict == KeyVerdict.Wrong && onWrongKey != null) answer = onWrongKey;
        }
        finally
        {
            answers.Enqueue(answer);
        }
    }

    /// <summary>The code proves the identity as well.</summary>
    static AppleIDCredential CredentialOf(PracticeGrant grant)
    {
        byte[] code = Encoding.UTF8.GetBytes(grant.Code!);
        return new(grant.User, AuthorizationCode: code, IdentityToken: code);
    }
}
