using Engine;
using Halden.App;
using Halden.Match.Hand;
using Halden.Net;
using Halden.Scenarios.Missions;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Oops;

namespace Halden.Scenarios.Mascot;

/// <summary>The character who explains the game: in a large bubble over the darkened screen, or in a small one beside what is going on.</summary>
public sealed class MascotPresenter : BasePresenter<MascotView>, IDefaultBindGlobal
{
    /// <summary>The server does not wait for the bubble.</summary>
    public const long NoKey = -1;

    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    /// <summary>None outside a match.</summary>
    CombatTutorialPresenter? combatTutorialPresenter;
    bool miniMode;
    Speech speech = new("", true, false, null, NoKey);

    public override UILayerEnum Layer => UILayerEnum.Foreground;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => miniMode ? settings.tutorialBubbleMascotMini : settings.tutorialBubbleMascot;

    /// <summary>A window stands in the middle of the screen, and the bubbles keep below it.</summary>
    public bool IsLow
    {
        get;
        set
        {
            field = value;
            if (IsShown) view!.IsLow = value;
        }
    }

    /// <summary>The large bubble, which a tap closes.</summary>
    /// <param name="showTimer">In a match the clock is still seen meanwhile.</param>
    /// <param name="cbKey">What the server waits for when the bubble has been read; -1 for nothing.</param>
    public Task SafeLoadAndShowWindow(string message, bool showTimer, long cbKey, CancellationToken token) =>
        Show(false, new(message, showTimer, true, null, cbKey), token);

    /// <summary>The small bubble.</summary>
    /// <param name="anchorY">Its height on the screen, from 0 to 1.</param>
    /// <param name="raycast">The screen is darkened, and a tap closes the bubble.</param>
    public Task SafeLoadAndShowWindow(string message, float? anchorY, bool raycast, long cbKey, CancellationToken token) =>
        Show(true, new(message, true, raycast, anchorY, cbKey), token);

    /// <summary>Builds both bubbles once, so that the first one of a match shows without delay.</summary>
    public async Task PreLoadWindow(CancellationToken token)
    {
        foreach (string key in (string[])[settings.tutorialBubbleMascotMini, settings.tutorialBubbleMascot])
            (await Assetry.LoadAssetAsync<MascotView>(key, token)).Object.Destroy();
    }

    public void UpdateView()
    {
        combatTutorialPresenter = TheGame.TryGetClass<CombatTutorialPresenter>();
        combatTutorialPresenter?.ToggleCombatTimer(speech.ShowTimer);
        view!.IsLow = IsLow;
        view.ApplyText(localizationService.LocalizedOrKey(speech.Message), speech.Raycast, speech.AnchorY);
        // The cards stand still while somebody talks about them.
        foreach (var card in guiController.GetRoot().Object.GetBelow<GameCardView>()) card.ForceCompleteAnimations();
    }

    protected override void OnShow()
    {
        eventDispatcher.Subscribe<OnOopsShown>(CloseWindow);
        view!.onClick += OnClick;
        UpdateView();
    }

    protected override void OnHide()
    {
        eventDispatcher.Unsubscribe<OnOopsShown>(CloseWindow);
        view!.onClick -= OnClick;
        if (speech.CbKey > NoKey) commandServer.SendCommandAndForget(new MissionCallbackCommand { key = speech.CbKey }, GetDisposeToken());
        combatTutorialPresenter?.ToggleCombatTimer(true);
        combatTutorialPresenter = null;
        eventDispatcher.Trigger<OnHideMascot>();
    }

    protected override void OnRestart()
    {
        speech = speech with { CbKey = NoKey };
        base.OnRestart();
    }

    /// <summary>An open bubble of the other size closes first, and reports its own callback key.</summary>
    async Task Show(bool isMini, Speech next, CancellationToken token)
    {
        // The next lesson begins inside the closing of the last one's bubble.
        await Wait.Until(() => !IsLoading && !IsClosing, token);
        if (view != null && miniMode != isMini) CloseWindow();
        miniMode = isMini;
        speech = next;
        if (view == null) await LoadWindow(token);
        if (IsShown) UpdateView();
        else ShowWindow();
    }

    void OnClick()
    {
        if (speech.Raycast) CloseWindow();
    }

    /// <summary>The bubble is gone.</summary>
    public sealed class OnHideMascot;

    sealed record Speech(string Message, bool ShowTimer, bool Raycast, float? AnchorY, long CbKey);
}
