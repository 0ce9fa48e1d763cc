using Engine;
using Halden.App;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers.Apple;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Tests;

/// <summary>What a phone's own account can answer and a practice account never does.</summary>
public sealed class AppleIDProviderTests
{
    readonly Package package = new();
    readonly List<string> revocations = [];
    AppleIDProvider provider = null!;

    static Credentials Credentials => TheGame.GetClass<Credentials>();

    [Theory]
    [InlineData(CredentialState.Authorized, "saved"), InlineData(CredentialState.Revoked, "explicit")]
    [InlineData(CredentialState.Transferred, "explicit")]
    public void The_saved_token_serves_only_while_the_account_is_authorized(CredentialState state, string token)
    {
        using var game = Start();
        package.State = state;
        Assert.Equal(token, (string?)LogIn(game).Data!["token"]);
        Assert.Equal(token == "saved", Credentials.Has(AppleIDProvider.JwtKey));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_revocation_drops_what_is_saved_and_is_told_only_while_logged_in(bool isLoggedIn)
    {
        using var game = Start();
        if (isLoggedIn) LogIn(game);
        package.CredentialsRevokedCallback!("gone");
        Assert.Equal(isLoggedIn ? 1 : 0, revocations.Count);
        Assert.False(Credentials.Has(AppleIDProvider.JwtKey));
        Assert.False(game.App.Scope.Get<Preferences>().Has(AppleIDProvider.UserIdKey));
    }

    [Theory]
    [InlineData(AuthorizationErrorCode.Canceled, "The player has cancelled", false)]
    [InlineData(AuthorizationErrorCode.Canceled, "NO credentials available for login.", true)]
    [InlineData(AuthorizationErrorCode.Failed, "Try later", true)]
    public void A_failed_quick_login_is_followed_by_an_explicit_one_unless_the_player_has_cancelled(
        AuthorizationErrorCode code, string description, bool isLoggedIn)
    {
        using var game = Start();
        Assert.True(provider.KinlayAuthorizedWithError(new()).CanTryReauthorize);
        Assert.False(provider.KinlayAuthorizedWithError(new()).CanTryReauthorize);
        package.QuickLoginError = new((int)code, "test", description);
        Assert.Equal(isLoggedIn, LogIn(game).Success);
    }

    [Fact]
    public void A_login_that_a_logout_has_overtaken_does_not_log_in()
    {
        using var game = Start();
        var login = provider.Login(default);
        Exception? failure = null;
        login.Fail(error => failure = error);
        provider.Logout();
        game.Run(.2);
        Assert.IsType<OperationCanceledException>(failure, exactMatch: false);
        Assert.False(provider.LoggedIn);
    }

    /// <summary>The game of a player who has signed in here before.</summary>
    HeadlessGame Start()
    {
        var game = new HeadlessGame();
        provider = new(game.App.Scope.Get<Factory>(), new(), package, game.App.Scope);
        var parameters = new AppleIDProviderInitAndLoginParams(LoginOptions.None, revocations.Add, LoginType.Common);
        provider.Init(Platform.IOS, applicationData: null, parameters);
        game.App.Scope.Get<Preferences>().Set(AppleIDProvider.UserIdKey, "ann");
        Credentials.Set(AppleIDProvider.JwtKey, "saved");
        return game;
    }

    InitAndLoginResult LogIn(HeadlessGame game)
    {
        var login = provider.Login(default);
        game.Run(.2);
        Assert.NotEqual(MarloTaskStatus.Pending, login.Status);
        return login.Result;
    }

    sealed class Package : IAppleSignInManager
    {
        readonly Queue<Action> answers = [];

        public CredentialState State { get; set; } = CredentialState.Authorized;
        public AppleError? QuickLoginError { get; set; }
        public bool IsCurrentPlatformSupported => true;
        public Action<string>? CredentialsRevokedCallback { get; set; }

        public void GetCredentialState(string userId, Action<CredentialState> onState, Action<AppleError> onError) =>
            answers.Enqueue(() => onState(State));

        public void QuickLogin(Action<ICredential> onCredential, Action<AppleError> onError) =>
            answers.Enqueue(() => onError(QuickLoginError!));

        public void LoginWithAppleId(LoginOptions options, Action<ICredential> onCredential, Action<AppleError> onError) =>
            answers.Enqueue(() => onCredential(new AppleIDCredential("ann", null, "explicit"u8.ToArray())));

        public void Update()
        {
            while (answers.TryDequeue(out var answer)) answer();
        }
    }
}
