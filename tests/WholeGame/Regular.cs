using System.Globalization;
using Engine;
using Gallery.Scenarios;
using Halden.App.States;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.Net;
using Halden.Ui;
using Halden.Ui.Main;
using Server.Players;

namespace Tests;

/// <summary>
/// A player who comes every day, and whom <see cref="Tests.Fate"/> follows. He waits for what he wants to click, gets
/// past what is in his way, and after a mishap he tries again. Each of his steps ends at home, where all is checked.
/// </summary>
sealed partial class Regular : IDisposable
{
    /// <summary>In seconds: how often he does something, and how long he waits for a button or for the way home.</summary>
    const double beat = .3, patience = 40, longestWay = 600;

    /// <summary>What leads on from the windows that come unasked, from the uppermost down.</summary>
    static readonly string[] waysOn =
    [
        "restartButton", "neutralButton", "guestLogin", "CardUpgradePopupView", "PlayerLevelUpView/okButton",
        "SuccessPurchasePopupView/okButton", "jackpotPopupButton", .. Playing.RewardButtons, "OfferPopupView/closeButton",
        "GameSurvivalResultsRewardsView/confirmButton", "resultsConfirmButton", "leaveGameButton",
    ];

    readonly int seed;
    readonly Random random;
    readonly Action<string> diary;

    /// <param name="diary">Is told all that he does and all that befalls him.</param>
    public Regular(int seed, Action<string> diary)
    {
        this.seed = seed;
        this.diary = diary;
        random = new(seed);
        Game = SignedIn.Start(hasLessons: true, seed: seed);
        Game.BeforeClick += Reach;
        Fate = new(Game, random, Note);
    }

    public HeadlessGame Game { get; }
    public Fate Fate { get; }
    public Player Record => Game.Players().Get(Game.Self());
    public string Today => Game.GetUtcNow().ToString("MMM d", CultureInfo.InvariantCulture);

    SamplePupil Pupil => new(Game.App);
    bool IsInMenu => Game.Get<GlobalStateController>().IsInMainMenu;
    bool HasWindowOpen => Game.Get<MainPresenter>().HasOverlay() || Game.Get<PlatformWindows>().Top != null;
    bool IsConnected => !Fate.IsLineDown && Game.Get<QvServerFacade>().IsMainConnected;

    public void Dispose() => Game.Dispose();

    public long Owns(CurrencyTypeEnum currency) => Game.Get<WalletController>().GetMoney(currency);

    /// <summary>One step of his life. Only a mishap excuses a deed that did not lead to its aim.</summary>
    void Do(string what, Func<bool> isDone, Action deed)
    {
        const int mostMishaps = 4;
        int atFirst = Fate.Past.Count;
        do
        {
            Note(what);
            Fate.IsResting = Fate.Past.Count - atFirst >= mostMishaps;
            Finishes(deed);
            while (!Finishes(GoHome)) Fate.IsResting = Fate.Past.Count - atFirst >= mostMishaps;
            AssertAllIsWell();
            Assert.True(isDone() || Fate.HasStruck, $"Nothing came of it: {what}.");
            Fate.Forget();
        }
        while (!isDone());
    }

    /// <summary>A step that leaves nothing behind: it is done when he has got to its end.</summary>
    void Do(string what, Action deed)
    {
        bool isDone = false;
        Do(what, () => isDone, () =>
        {
            deed();
            isDone = true;
        });
    }

    bool Finishes(Action deed)
    {
        try
        {
            deed();
            return true;
        }
        catch (Interruption)
        {
            if (Game.App.Pointers.Pressing is { } mouse) Game.App.Pointers.Up(Pointer.Mouse, mouse.Position);
            return false;
        }
    }

    void AssertAllIsWell()
    {
        Assert.Empty(Game.Get<RewardsController>().GetPoolRewards());
        Game.AssertMirrorsServer();
        Game.AssertMirrorsProgress();
        Assert.Null(Game.Match());
        Assert.Equal(1, Game.Get<Clock>().Scale);
        Assert.False(Game.Get<MainPresenter>().IsLocked);
        Assert.Equal(GuiHelpers.ToNumberString(Owns(CurrencyTypeEnum.Soft)), Game.Read("TopBarView/soft"));
        Assert.Equal(GuiHelpers.ToNumberString(Owns(CurrencyTypeEnum.Hard)), Game.Read("TopBarView/hard"));
    }

    /// <summary>Until the home page has been left in peace for a while.</summary>
    void GoHome()
    {
        const double peace = 3;
        double calm = 0;
        for (double way = 0; calm < peace; way += beat)
        {
            if (way > longestWay) Assert.Fail($"He finds no way home from {Whereabouts()}.");
            Game.Run(beat);
            calm = StepHomeward() ? 0 : calm + beat;
        }
    }

    /// <summary>False when he is there.</summary>
    bool StepHomeward()
    {
        if (GoOn()) return true;
        if (!IsInMenu) PlayOn();
        else if (HasWindowOpen) Game.App.Keyboard.Edit(EditCommand.Escape);
        else if (!Game.Get<MainPresenter>().IsTab(MainScrollTabEnum.Home)) TryClick("tab_home");
        else return !IsConnected || Game.Get<GuiController>().IsBusy || Game.Has("float_icon_0");
        return true;
    }

    /// <summary>Obeys a lesson, or takes what a window that came unasked offers. False when there is neither.</summary>
    bool GoOn()
    {
        if (TryClick("restartButton")) return true;
        if (!Pupil.HasOrder) return waysOn.Any(TryClick);
        Pupil.Obey();
        return true;
    }

    bool TryClick(string name)
    {
        if (!IsReady(name)) return false;
        Game.Click(name);
        return true;
    }

    void Click(params string[] names)
    {
        foreach (string name in names)
        {
            Game.Click(name);
            Game.Run(beat);
        }
    }

    void WaitFor(string what, Func<bool> hasCome, double seconds = patience, Action? meanwhile = null)
    {
        for (double waited = 0; !hasCome(); waited += beat)
        {
            if (Fate.HasStruck && Game.TrySee("refusalLabel") != null) throw new Interruption();
            if (waited > seconds) Assert.Fail($"He waits in vain for {what} in {Whereabouts()}.");
            if (!GoOn()) meanwhile?.Invoke();
            Game.Run(beat);
        }
    }

    /// <summary>Before each click.</summary>
    void Reach(string name)
    {
        bool isOnTheWay = waysOn.Contains(name) || name == "tab_home";
        if (!isOnTheWay) WaitFor(name, () => IsReady(name) && IsStill(name), meanwhile: () => ScrollTo(name));
        Note($"    {name}");
    }

    bool IsReady(string name) => Game.PointAt(name) && Game.See(name).Get<Button>()?.IsInteractable != false;

    bool IsStill(string name)
    {
        var place = Pupil.Middle(Game.See(name));
        Game.Run();
        return IsReady(name) && (Pupil.Middle(Game.See(name)) - place).Length() < 3;
    }

    void ScrollTo(string name)
    {
        if (Game.TrySee(name) is not { } item) return;
        var middle = Game.App.Screen.Pixels / 2;
        float steps = (Pupil.Middle(item).Y - middle.Y) / 300;
        if (MathF.Abs(steps) < 1 || item.GetAbove<ScrollView>() == null) return;
        Game.App.Pointers.Move(Pointer.Mouse, middle);
        Game.App.Pointers.Wheel(Pointer.Mouse, steps);
    }

    /// <summary>Also saves a picture of them.</summary>
    string Whereabouts()
    {
        Game.Save($"life-{seed}");
        return $"{Game.Get<GuiController>().GetCurrentPresenter(false)}, under the mouse {Game.App.Pointers[Pointer.Mouse].Hit}";
    }

    void Note(string line) => diary($"{Game.GetUtcNow():MMM dd HH:mm:ss.ff} {line}");
}
