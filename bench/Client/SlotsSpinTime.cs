using Engine;
using Halden.Shops.SlotMachine;
using SkiaSharp;

namespace Bench.Client;

/// <summary>A frame of the toy machine while its three reels turn, up to the calls that draw. Peer: our limit.</summary>
sealed class SlotsSpinTime : IMeasure
{
    public string Name => "slots.spin.time";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        using var game = new MenuGame();
        using var canvas = new SKNoDrawCanvas(1080, 1920);
        var slots = game.App.Scope.Get<SlotsPresenter>();
        slots.LoadAndShowWindow(default).Forget();
        var view = slots.GetView()!.Object;
        view.GetBelow<ToyMachine>().Single().Run();
        foreach (var reel in view.GetBelow<Reel>()) reel.StartSpin();

        void Frame() => game.App.Screen.Draw(canvas, game.Frame());
        for (int i = 0; i < 1200; i++) Frame();
        return (watch.Time(Frame) / 1e6, .3);
    }
}
