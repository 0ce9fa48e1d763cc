using Engine;
using Halden.Pve.Waves;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Hud;

/// <summary>How much of a wave is left, from its announcement until its last unit has fallen.</summary>
public sealed class WaveProgressBar : Widget, ITickable
{
    [ZInject] readonly WaveController waveController = null!;

    readonly Bar fill = new(30, new(SideTone.Enemy.Top, SideTone.Enemy.Bottom));

    Group canvasGroup = null!;

    public void Tick()
    {
        fill.Value = waveController.WaveProgress;
        canvasGroup.Alpha = fill.Value > 0 ? 1 : 0;
    }

    protected override Component Build()
    {
        canvasGroup = Object.Add(new Group { Alpha = 0, CatchesTaps = false });
        return Layers(fill.Grow(), new Image(new WaveFace()).Size(46, 46).Pin(0, .5f, -6)).Height(30);
    }
}
