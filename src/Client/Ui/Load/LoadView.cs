using Engine;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Load;

/// <summary>Between the menu and a battle. The bar shows the time that has passed; whoever opened the window closes it.</summary>
[Template("load")]
public sealed class LoadView : BaseView
{
    readonly LoadProgressBar progressBar = new();

    protected override Component Build() =>
        Layers(
            new PageBackground(Hue.Home).Fill(),
            Layers(
                Shine(600).Pin(.5f, .56f),
                Illustration("cards/duck", 600).Pin(.5f, .56f),
                Column(20, Sentence("general_loading", 32), progressBar).Width(820).Pin(.5f, .13f)).OnStage());

    protected override void Enabled() => Progress(Object.Life).Forget();

    async Task Progress(CancellationToken token)
    {
        foreach (var (progress, seconds) in ((float, float)[])[(.4f, 2), (.9f, 3), (1, 5)])
        {
            progressBar.SetProgress(progress, seconds, useSpeed: false);
            await Wait.Seconds(seconds, Timing.Scaled, token);
        }
    }
}
