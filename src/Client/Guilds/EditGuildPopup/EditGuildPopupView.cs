/*
 * Turns the form for founding a guild into the one for editing it. Captions and the row of buttons
 * are overridden, and two events are added for dissolving and going back. Saving still comes
 * through the inherited onGuildCreate.
 */
using Engine;
using Halden.Guilds.CreateGuildPopup;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.EditGuildPopup;

[Template("edit_guild_popup")]
public sealed class EditGuildPopupView : CreateGuildPopupView
{
    readonly KitButton deleteButton = new(Tone.Red, "guild_btn_dissolve", 40), backButton = new(Tone.Slate, Icon("back", 42));

    public event Action? onGuildDelete, onBack;

    /// <summary>
    /// Escape leads back as the arrow does, instead of pressing the close button.
    /// </summary>
    public override Button? EscapeButton => backButton;

    protected override string TitleKey => "guild_edit_title";
    protected override string ActionKey => "general_btn_save";

    protected override Component Actions(Stack confirm) => Row(28, deleteButton.Grow(), confirm.Grow(1.5f)).Height(124);

    protected override Component Content() => base.Content().With(backButton.Size(88, 88).Pin(0, 1, 36, -32));

    protected override void Created()
    {
        // Connects the inherited fields and buttons. Without it, saving and stepping would do
        // nothing.
        base.Created();
        deleteButton.Clicked += () => onGuildDelete?.Invoke();
        backButton.Clicked += () => onBack?.Invoke();
    }
}
