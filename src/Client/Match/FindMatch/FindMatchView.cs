/*
 * Builds the search window: a title, a tip, a cancel button and two signs in one place. Build lays
 * the pieces out, and Created connects the button and sets the first state. After that the
 * presenter switches between searching and found through SetOpponentFound and hears the button
 * through onCancel.
 */
using Engine;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.FindMatch;

[Template("find_match")]
public sealed class FindMatchView : BaseView
{
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Text titleLabel = Title("", 72), tipLabel = Sentence("", 38);
    readonly Component searchContainer = new BusySign(220).Pin(.5f, .58f), foundContainer = Icon("battle", 320, 12).Pin(.5f, .58f);
    readonly KitButton cancelButton = new(Tone.Slate, "general_btn_cancel");

    public event Action? onCancel;

    public override Button? EscapeButton => cancelButton;

    public void SetTip(string text) => tipLabel.Value = text;
    public void SetButtonInteractable(bool interactable) => cancelButton.IsInteractable = interactable;

    /// <summary>
    /// When found, the battle icon replaces the busy sign and the cancel button disappears, so the
    /// search can't be cancelled with it; false brings both back.
    /// </summary>
    public void SetOpponentFound(bool found)
    {
        foundContainer.Object.Active = found;
        searchContainer.Object.Active = !found;
        cancelButton.Object.Active = !found;
        titleLabel.Value = localizationService.LocalizedOrKey(found ? "find_match_status_find" : "find_match_status_search");
    }

    protected override Component Build() =>
        Layers(
            new PageBackground(Hue.Home).Fill(),
            Layers(
                Shine(760).Pin(.5f, .58f),
                searchContainer,
                foundContainer,
                Column(40, titleLabel, tipLabel).Width(860).Pin(.5f, .36f),
                cancelButton.Size(480, 124).Pin(.5f, .12f)).OnStage());

    protected override void Created()
    {
        cancelButton.Clicked += () => onCancel?.Invoke();
        // The two signs share one spot, so one has to be hidden from the start. The call also
        // gives the empty title its first text.
        SetOpponentFound(false);
    }
}
