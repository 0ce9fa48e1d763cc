using Gallery.Pve;
using Halden.App;
using Halden.Data;
using Halden.Net;
using Halden.Pve;
using Halden.Shops.Offers;
using Halden.Ui;
using Halden.Ui.Main;
using Server.Combat.Modes;
using Server.Survival;

namespace Tests;

/// <summary>A player who has just reached the rating for survival, and plays it by clicks against the local server.</summary>
sealed class SurvivalPlayer : IDisposable
{
    /// <summary>In the first region.</summary>
    public static readonly int CoinsAMinute = Balance.Of("survival.regions.lawn.coins_a_minute");

    /// <summary>From the start button until the cards are dealt.</summary>
    public const double Intro = 9.5;

    public SurvivalPlayer(bool isQualified = true)
    {
        Game = SignedIn.EnterMenu();
        if (isQualified) Game.Reach(100);
        Game.Get<QvCommandServer>().SendCommandAndForget<ForceSyncOffersCommand>(); // Brings the gifts of that rating.
        Sync();
        Game.TakeAllRewards();
        OpenRoad();
    }

    /// <summary>For a game that runs already.</summary>
    public SurvivalPlayer(HeadlessGame game) => Game = game;

    public HeadlessGame Game { get; }
    public PveService Pve => Game.Get<PveService>();
    /// <summary>The server's side of the running match.</summary>
    public Siege Siege => ((SurvivalMatch)Game.Match()!).Siege;

    public static T Get<T>() where T : class => TheGame.GetClass<T>();

    public void Dispose() => Game.Dispose();

    public void Sync() => Game.Await(Game.Get<QvCommandServer>().SendCommandWithTransaction<ForceSyncPveCommand>(default));

    public void OpenRoad()
    {
        Game.Click("tab_survival");
        Game.Run(1.5);
    }

    public void Choose(int place)
    {
        Game.Click($"flag_{place}");
        Game.Run(.3);
    }

    public void Start(string button = "startMatchButton")
    {
        Choose(0);
        Game.Click(button);
        Game.Run(Intro);
    }

    public void Leave()
    {
        if (!Game.Has("GamePauseView")) Game.Click("pauseButton");
        Game.Click("freezeGameButton");
        Game.Run(.3);
        Game.Click("endGameButton");
        Game.Run(2);
    }

    /// <summary>Plays a duel without a card, and comes back to the road.</summary>
    public void LoseDuel()
    {
        Game.Click("tab_home");
        Game.Run(1);
        Game.Click("startButton");
        Game.RunUntil(() => Game.Has("leaveGameButton"));
        Game.Run(.5);
        Game.Click("leaveGameButton");
        Game.TakeAllRewards();
        while (Game.Get<MainPresenter>().HasOverlay()) Game.Get<GuiController>().GetCurrentPresenter(false)!.CloseWindow();
        OpenRoad();
    }

    /// <summary>Builds towards springs and camps.</summary>
    public void PlayUntil(Func<bool> isReached)
    {
        var pilot = new SampleSiege(Game.App.Scope);
        Game.App.Scenes.Lasting.Add(pilot.Object);
        Game.RunUntil(isReached);
        pilot.Object.Destroy();
    }

    /// <summary>Clicks through the results and the rewards of their goals, back to the road.</summary>
    public void TakeResults()
    {
        string[] buttons =
            ["RewardsView/confirmButton", "GameSurvivalResultsRewardsView/confirmButton", "resultsConfirmButton", "leaveGameButton"];
        Game.RunUntil(() => Game.Has("GameSurvivalResultsView"));
        for (int round = 0; round < 60 && Game.Has("GameSurvivalResultsView"); round++)
        {
            Game.Run(1);
            if (buttons.FirstOrDefault(Game.Has) is { } button) Game.Click(button);
        }
        Game.Run(2);
        Assert.True(Game.Get<MainPresenter>().IsTab(MainScrollTabEnum.Survival));
    }
}
