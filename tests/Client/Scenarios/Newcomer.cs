using Engine;
using Gallery.Scenarios;
using Halden.App;
using Halden.Match;
using Halden.Scenarios.Hand;
using Halden.Scenarios.Overlay;
using Halden.Ui;
using Server.Missions;
using Server.Players;

namespace Tests;

/// <summary>A new guest with all lessons before him, against the local server.</summary>
sealed class Newcomer : IDisposable
{
    public Newcomer() => Game = SignedIn.EnterMenu(hasLessons: true);

    public HeadlessGame Game { get; }
    public SamplePupil Pupil => new(Game.App);
    public Player Record => Game.Players().Get(Game.Self());
    /// <summary>The server's side of the running match.</summary>
    public Server.Matches.Match? Match => Game.Match();
    public bool IsScriptOver => Match is MissionMatch { Script.IsOver: true };

    public void Dispose() => Game.Dispose();

    public void FollowUntil(string text) => FollowUntil(() => Pupil.Hears(text));

    /// <summary>Does what he is told twice a second, and nothing else.</summary>
    public void FollowUntil(Func<bool> isThere)
    {
        const int longest = 4 * 60 * 30;
        for (int frame = 1; frame < longest && !isThere(); frame++)
        {
            if (frame % 15 == 0) Pupil.Obey();
            Game.Run();
        }
        Assert.True(isThere(), $"He is stuck at \"{Pupil.Speech}\" in {Game.Get<GuiController>().GetCurrentPresenter(false)}.");
        Game.Run();
    }

    /// <summary>Nothing is dark, pointed at, locked or paused.</summary>
    public void AssertIsFree()
    {
        Assert.Equal("", Pupil.Speech);
        Assert.Empty(Game.Root.GetBelow<Darkness>());
        Assert.Empty(Game.Root.GetBelow<PointingHand>());
        Assert.Empty(Game.Root.GetBelow<CellSelection>());
        Assert.False(Game.Get<TutorialPresenter>().CatchesTaps);
        if (Game.Get<GameService>().IsValidGame) Assert.Null(TheGame.GetClass<GameController>().GetInputValidator());
        Assert.Equal(1, Game.Get<Clock>().Scale);
    }

    public void AssertClocksAgree() => Assert.Equal(Match!.Battle.Now, TheGame.GetClass<GameController>().GetGameTime(false), .25);
}
