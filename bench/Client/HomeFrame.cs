/*
 * Measures a frame of the home window, at rest or while its pages turn. The base class starts the
 * app, opens the window and hands its local Frame to the Take of a subclass, which measures time
 * or bytes and names the limit. Each frame advances the time, calls Act, steps the app and draws
 * what has changed.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Ui.Main;
using SkiaSharp;

namespace Bench.Client;

/// <summary>A frame of the home window: our own code up to the calls that draw, which do nothing here. Peer: our limit.</summary>
abstract class HomeFrame : IMeasure
{
    public abstract string Name { get; }
    public abstract string Unit { get; }

    public (double, double?) Take(Watch watch)
    {
        var files = Directory.CreateTempSubdirectory("bench");
        var time = new FrameTime();
        using var canvas = new SKNoDrawCanvas(1080, 1920);
        using var app = new App(new Loop(time), new Clipboard(), new PlayerFolder(files.FullName), ProjectInstaller.Install);
        var main = app.Scope.Get<MainPresenter>();
        app.Screen.Resize(1080, 1920);
        main.LoadAndShowWindow(default).Forget();

        void Frame()
        {
            time.Now++;
            // Comes before the app's step, so that what Act starts can already count in this
            // frame.
            Act(main, app.Loop.Clock.Frame);
            var changed = app.Frame();
            // A frame that changes nothing costs no drawing, which matters most for the idle
            // figures.
            if (!changed.IsEmpty) app.Screen.Draw(canvas, changed);
        }
        // The window was opened without waiting for it, so these frames let it load and settle
        // before the measuring.
        for (int i = 0; i < 100; i++) Frame();
        var figures = Take(watch, Frame);
        files.Delete(recursive: true);
        return figures;
    }

    protected virtual void Act(MainPresenter main, int frame) { }
    protected abstract (double, double?) Take(Watch watch, Action frame);
}

sealed class HomeIdleTime : HomeFrame
{
    public override string Name => "home.idle.time";
    public override string Unit => "ms";
    protected override (double, double?) Take(Watch watch, Action frame) => (watch.Time(frame) / 1e6, .05);
}

sealed class HomeIdleBytes : HomeFrame
{
    public override string Name => "home.idle.bytes";
    public override string Unit => "bytes";
    protected override (double, double?) Take(Watch watch, Action frame) => (Watch.Bytes(frame, 1000), 1);
}

/// <summary>The pages turn without a rest.</summary>
sealed class HomeMovingTime : HomeFrame
{
    public override string Name => "home.moving.time";
    public override string Unit => "ms";
    protected override (double, double?) Take(Watch watch, Action frame) => (watch.Time(frame) / 1e6, .1);

    protected override void Act(MainPresenter main, int frame)
    {
        // A jump comes every 12 frames, 0.4 seconds of FrameTime, and the target alternates: frame
        // 24 goes to Survival, 36 to Home, 48 to Survival again.
        if (frame % 12 == 0) main.JumpTo(frame % 24 == 0 ? MainScrollTabEnum.Survival : MainScrollTabEnum.Home, immediate: false);
    }
}
