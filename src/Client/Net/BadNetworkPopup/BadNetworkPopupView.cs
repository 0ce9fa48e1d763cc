/*
 * Fills the popup with a column of icon, heading and sentence, and passes its public fade time to
 * the base class.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Net.BadNetworkPopup;

[Template("bad_network_popup")]
public sealed class BadNetworkPopupView : Popup
{
    public float fadeTime = .1f;

    protected override float FadeTime => fadeTime;

    protected override Component Content() =>
        Column(34, Icon("network_warning", 110), Heading("error_network_title", 52), Sentence("error_network_description"));
}
