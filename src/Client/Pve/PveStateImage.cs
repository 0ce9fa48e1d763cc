/*
 * Shows its image while PveService names a current region, and hides it when the saved match runs
 * out. UpdateView runs on each finished sync, and once on enabling, because a sync is not heard
 * while the widget is disabled.
 */
using Engine;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve;

/// <summary>A badge that is seen while a survival match waits for the player.</summary>
public sealed class PveStateImage : Widget
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly PveService pveService = null!;

    readonly Image image =
        Node(44, Filling.Gold.Top, Filling.Gold.Bottom).With(Icon("pause", 22, 0, Tone.Yellow.Label).Pin(.5f, .5f));

    CancellationTokenSource cts = new();

    protected override Component Build() => Layers(image);

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnSurvivalSyncEnded>(UpdateView);
        UpdateView();
    }

    protected override void Disabled() => eventDispatcher.Unsubscribe<OnSurvivalSyncEnded>(UpdateView);
    protected override void Destroyed() => cts.Cancel();

    void UpdateView()
    {
        // Ends the wait of the update before; left running, it would hide the image at a time that
        // no longer holds.
        cts.Cancel();
        cts = new();
        image.Object.Active = !string.IsNullOrEmpty(pveService.GetCurrentRegionId());
        if (image.Object.Active) HideWhenExpired(cts.Token).Forget();
    }

    async Task HideWhenExpired(CancellationToken token)
    {
        await Wait.Seconds(pveService.GetExistsMatchTimeLeft(), Timing.Real, token);
        image.Object.Active = false;
    }
}
