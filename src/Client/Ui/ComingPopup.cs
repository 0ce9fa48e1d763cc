/*
 * Builds a popup from an icon, a title and one shared notice, where a single key serves as the
 * close button and as the answer to both Escape and Enter.
 */
using Engine;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui;

/// <summary>A window whose feature is on its way says so.</summary>
public abstract class ComingPopup(string icon, string title) : Popup
{
    /// <summary>
    /// One instance for all uses, so the key that Created equips is the one shown.
    /// </summary>
    readonly Key closeButton = Close();

    public sealed override Button? EscapeButton => closeButton;
    public sealed override Button? EnterButton => closeButton;

    protected override Component Content() => Column(40, Titled(Heading(title)), Row(0, Icon(icon, 220, 8)), Sentence("general_soon"), closeButton);

    protected override void Created() => closeButton.Object.Add(new CloseViewButton());
}
