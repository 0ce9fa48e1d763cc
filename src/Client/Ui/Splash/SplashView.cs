using System.Numerics;
using Engine;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using Quillfen.Kinlay.Common;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Splash;

/// <summary>The first thing that a player sees: the game's name, how far the start has come, and how to sign in.</summary>
[Template("splash", IsEarly = true)]
public sealed class SplashView : BaseView
{
    /// <summary>What the window shows alone, at the same place, until this view exists.</summary>
    public const string Figure = "art/nexus";
    public const float FigureSize = 860;
    public static readonly Vector2 FigurePlace = new(.5f, .52f);

    readonly LoadProgressBar progressBar = new();
    readonly KitButton
        guestLogin = new(Tone.Yellow, "splash_guest", 62) { Glows = true },
        googleLogin = new(Tone.Blue, "splash_google"),
        appleLogin = new(Tone.Blue, "splash_apple"),
        fakeSnLogin = new(Tone.Blue, "splash_fake");
    readonly Stack loginPanel = Column(24), loading = Column(20);
    ProviderType? chosenProvider;
    float lastProgress;

    public override Button? EnterButton => guestLogin;

    public void SetProgress(float progress)
    {
        lastProgress = progress;
        progressBar.SetProgress(progress, .2f, useSpeed: true);
    }

    /// <summary>Waits until the player has chosen an account; beside that of a guest one other kind is offered.</summary>
    public async Task<ProviderType> ShowLoginOptions(ProviderType providerType, CancellationToken token)
    {
        fakeSnLogin.Object.Active = providerType == ProviderType.FakeSN;
        googleLogin.Object.Active = providerType == ProviderType.Google;
        appleLogin.Object.Active = providerType == ProviderType.AppleID;
        ShowPanel(true);
        await Wait.Until(() => chosenProvider != null, token);
        return chosenProvider!.Value;
    }

    public void HideLoginOptions()
    {
        chosenProvider = null;
        ShowPanel(false);
        progressBar.SetProgress(lastProgress, .2f, useSpeed: false); // The bar empties while it is hidden.
    }

    protected override Component Build()
    {
        loading.With(Sentence("general_loading", 32), progressBar);
        loginPanel.With(guestLogin.Height(150), googleLogin.Height(112), appleLogin.Height(112), fakeSnLogin.Height(112));
        var stage = Layers(
            Shine(1000).Pin(FigurePlace.X, FigurePlace.Y),
            Illustration(Figure, FigureSize).Pin(FigurePlace.X, FigurePlace.Y),
            Display("Brindle", 190).Pin(.5f, .83f),
            loading.Width(820).Pin(.5f, .13f),
            loginPanel.Width(720).Pin(.5f, .17f));
        return Layers(new PageBackground(Hue.Home).Fill(), stage.OnStage());
    }

    protected override void Created()
    {
        guestLogin.Clicked += () => chosenProvider = ProviderType.Guest;
        fakeSnLogin.Clicked += () => chosenProvider = ProviderType.FakeSN;
        googleLogin.Clicked += () => chosenProvider = ProviderType.Google;
        appleLogin.Clicked += () => chosenProvider = ProviderType.AppleID;
        ShowPanel(false);
    }

    void ShowPanel(bool isShown)
    {
        loginPanel.Object.Active = isShown;
        loading.Object.Active = !isShown;
    }
}
