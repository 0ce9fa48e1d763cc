/*
 * Covers the screen with a nearly opaque dark layer that carries a title and a busy sign.
 */
using Engine;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Services.Ads;

[Template("ads_popup")]
public sealed class AdsPopupView : BaseView
{
    protected override Component Build() => Layers(new Image(Dark(.9f)).Fill(), Title("ads_title").Pin(.5f, .6f), new BusySign().Pin(.5f, .45f));
}
