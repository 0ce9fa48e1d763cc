using Gallery.Pve;
using Halden.App;
using Halden.Data;
using Halden.Net;
using Halden.Pve;
using Halden.Shops.Offers;
using Halden.Ui;
using Halden.Ui.Main;
using Server.Combat.Modes;
using Server.Matches;
using Server.Survival;

namespace Tests;

/// <summary>A player who has just reached the rating for survival, and plays it by clicks against the local server.</summary>
sealed class SurvivalPlayer : IDisposable
{
    /// <summary>From the start button until the cards are dealt.</summary>
    public const double Intro = 9.5;

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("survival");

    public SurvivalPlayer(bool isQualified = true)
    {
        Game = SignedIn.EnterMenu(folder);
        if (isQualified) Game.Reach(100);
        Game.Get<QvCommandServer>().SendCommandAndForget<ForceSyncOffersCommand>(); // Brings the gifts of that rating.
        Sync();
        Game.TakeAllRewards();
        OpenRoad();
    }

    public HeadlessGame Game { get; private set; }
    public PveService Pve => Game.Get<PveService>();
    /// <summary>The server's side of the running match.</summary>
    public Siege Siege => ((SurvivalMatch)Game.Server!.Get<Matches>().Of(Game.Self())!).Siege;

    public static T Get<T>() where T : class => TheGame.GetClass<T>();

    public void Dispose()
    {
        Game.Dispose();
        folder.Delete(recursive: true);
    }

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
        Game.Click("pauseButton");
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
        RunUntil(() => Game.Has("leaveGameButton"));
        Game.Run(.5);
        Game.Click("leaveGameButton");
        Game.TakeAllRewards();
        while (Game.Get<MainPresenter>().HasOverlay()) Game.Get<GuiController>().GetCurrentPresenter(false)!.CloseWindow();
        OpenRoad();
    }

    /// <summary>Ends client and server without a word, and starts both again.</summary>
    public void Kill()
    {
        Game.Dispose();
        Game = SignedIn.Start(folder);
        Game.Run(5);
    }

    /// <summary>Builds towards springs and camps.</summary>
    public void PlayUntil(Func<bool> isReached)
    {
        var pilot = new SampleSiege(Game.App.Scope);
        Game.App.Scenes.Lasting.Add(pilot.Object);
        RunUntil(isReached);
        pilot.Object.Destroy();
    }

    public void RunUntil(Func<bool> isReached)
    {
        const int longestMatch = 330 * 30;
        for (int frame = 0; frame < longestMatch && !isReached(); frame++) Game.Run();
        Assert.True(isReached());
    }

    /// <summary>Clicks through the results and the rewards of their goals, back to the road.</summary>
    public void TakeResults()
    {
        string[] buttons =
            ["RewardsView/confirmButton", "GameSurvivalResultsRewardsView/confirmButton", "resultsConfirmButton", "leaveGameButton"];
        RunUntil(() => Game.Has("GameSurvivalResultsView"));
        for (int round = 0; round < 60 && Game.Has("GameSurvivalResultsView"); round++)
        {
            Game.Run(1);
            if (buttons.FirstOrDefault(Game.Has) is { } button) Game.Click(button);
        }
        Game.Run(2);
        Assert.True(Game.Get<MainPresenter>().IsTab(MainScrollTabEnum.Survival));
    }
}
