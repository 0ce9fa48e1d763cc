using Engine;
using Gallery.Progression;
using Halden.Progression.TrophyRoad;
using SkiaSharp;

namespace Bench.Client;

/// <summary>A frame of the scrolling trophy road, half of it reached and unclaimed, up to the calls that draw. Peer: our limit.</summary>
sealed class RoadScrollTime : IMeasure
{
    public string Name => "road.scroll.time";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        using var game = new MenuGame();
        using var canvas = new SKNoDrawCanvas(1080, 1920);
        var reaching = new SampleStanding(game.App.Scope).Reach(1200, 1300, claimedUpTo: 0);
        while (!reaching.IsCompleted) game.Frame();
        var road = game.App.Scope.Get<PvpRoadPresenter>();
        road.LoadAndShowWindow(default).Forget();

        var scroll = road.GetView()!.Object.GetBelow<ScrollView>().Single();
        void Frame()
        {
            scroll.NormalizedPosition = scroll.NormalizedPosition with { Y = Ease.PingPong(game.App.Loop.Clock.Frame / 600d) };
            game.App.Screen.Draw(canvas, game.Frame());
        }
        for (int i = 0; i < 1200; i++) Frame();
        return (watch.Time(Frame) / 1e6, .3);
    }
}
