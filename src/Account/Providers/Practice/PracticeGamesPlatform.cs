using Engine;
using Quillfen.Kinlay.Providers.Google;

namespace Quillfen.Kinlay.Providers.Practice;

/// <summary>Stands in for the games sign-in package of a phone. A practice account has no name, photo or address.</summary>
public sealed class PracticeGamesPlatform(PracticeSignIn account) : IDefaultBindGlobal
{
    bool isAsking;

    public bool DebugLogEnabled { get; set; }
    public GamesClientConfiguration? Configuration { get; private set; }
    public bool IsAuthenticated { get; private set; }
    public string? UserImageUrl => null;
    public string? UserEmail => null;
    public string? UserDisplayName => null;

    public void Initialize(GamesClientConfiguration configuration) => Configuration = configuration;

    public void Authenticate(SignInInteractivity interactivity, Action<SignInStatus> callback)
    {
        if (Configuration == null) callback(SignInStatus.DeveloperError);
        else if (isAsking) callback(SignInStatus.AlreadyInProgress);
        else Ask(interactivity, callback).Forget();
    }

    public void GetAnotherServerAuthCode(Action<string?> callback) => BuyCode(callback).Forget();

    public void SignOut()
    {
        IsAuthenticated = false;
        account.SignOut();
    }

    async Task Ask(SignInInteractivity interactivity, Action<SignInStatus> callback)
    {
        var status = SignInStatus.InternalError;
        isAsking = true;
        try
        {
            var grant = interactivity == SignInInteractivity.NoPrompt ? await account.SignInSilently() : await account.SignIn();
            status = grant?.Verdict switch
            {
                KeyVerdict.Accepted => SignInStatus.Success,
                KeyVerdict.Wrong => SignInStatus.UiSignInRequired,
                KeyVerdict.Unreachable => SignInStatus.NetworkError,
                _ => SignInStatus.Canceled,
            };
        }
        finally
        {
            isAsking = false;
            IsAuthenticated = status == SignInStatus.Success;
            if (DebugLogEnabled) Common.Log.Debug($"{nameof(PracticeGamesPlatform)}: {interactivity} ends with {status}");
            callback(status);
        }
    }

    async Task BuyCode(Action<string?> callback)
    {
        string? code = null;
        try
        {
            code = (await account.SignInSilently()).Code;
        }
        finally
        {
            callback(code);
        }
    }
}

/// <summary>What the game asks of an account. A practice account has nothing to grant but its code.</summary>
public sealed record GamesClientConfiguration(
    IReadOnlyList<string> Scopes, bool RequestIdToken, bool RequestEmail, bool EnableSavedGames, bool RequestServerAuthCode);
