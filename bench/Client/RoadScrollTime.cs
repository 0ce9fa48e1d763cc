using Engine;
using Gallery.Progression;
using Halden.Progression.TrophyRoad;

namespace Bench.Client;

/// <summary>A frame of the scrolling trophy road, half of it reached and unclaimed, up to the calls that draw. Peer: our limit.</summary>
sealed class RoadScrollTime : IMeasure
{
    public string Name => "road.scroll.time";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        using var game = new MenuGame();
        var reaching = new SampleStanding(game.App.Scope).Reach(1200, 1300, claimedUpTo: 0);
        while (!reaching.IsCompleted) game.Frame();
        var road = game.App.Scope.Get<PvpRoadPresenter>();
        road.LoadAndShowWindow(default).Forget();

        var scroll = road.GetView()!.Object.GetBelow<ScrollView>().Single();
        return (game.TimeScrolling(watch, scroll, framesPerWay: 600, warmUpFrames: 1200), .3);
    }
}
