using System.Diagnostics;
using Engine;
using Gallery.Pve;
using Halden.App;
using Halden.Combat.Registry;
using Halden.Match;
using SkiaSharp;

namespace Bench.Client;

/// <summary>
/// A frame of the last survival region in the seconds in which most stands on the field, with its window and whatever
/// the camera sees: all but the server and the calls that draw. Peer: our limit.
/// </summary>
sealed class SurvivalFrameTime : IMeasure
{
    const int fullestFrames = 150, cardLevel = 9;

    public string Name => "survival.frame.time";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        using var game = new MenuGame();
        using var canvas = new SKNoDrawCanvas(1080, 1920);
        var app = game.App;
        var beginning = new SampleSiege(app.Scope).Begin(app, "hill", cardLevel);
        while (!beginning.IsCompleted) game.Frame();
        beginning.Forget();

        var entities = TheGame.GetClass<EntityService>();
        var list = new MeshList();
        List<(int Entities, double Milliseconds)> frames = [];
        int most = 0;
        while (app.Scope.Get<GameService>().IsValidGame)
        {
            game.StepServer();
            int count = entities.GetEntities(onlyValids: true).Count();
            most = Math.Max(most, count);
            long start = Stopwatch.GetTimestamp();
            app.Frame();
            if (count < most * .9) continue; // Only what may be the fullest moment is worth painting.
            app.Screen.Draw(canvas, SKRect.Create(1080, 1920), overWorld: true);
            app.World.Collect(app.World.MainCamera!, list);
            frames.Add((count, Stopwatch.GetElapsedTime(start).TotalMilliseconds));
        }
        var fullest = frames.OrderByDescending(frame => frame.Entities).Take(fullestFrames);
        return (fullest.Select(frame => frame.Milliseconds).Order().ElementAt(fullestFrames / 2), 2);
    }
}
