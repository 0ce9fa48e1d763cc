/*
 * Asks the developer to pick one entry from a dropdown, with room for further widgets. Both keys
 * run through Finish, which reads the choice and hands it to Answer in the base class. Callers
 * fill the options with SetValues first.
 */
using System.Numerics;
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Inputs;

[Template("debug_dropdown_list")]
public sealed class DebugDropdownListView : DebugInputView
{
    readonly Stack column = Column(Gap);
    readonly Dropdown dropdown = new();
    readonly KitButton cancelButton = new(Tone.Slate, "general_btn_cancel", 40), confirmButton = new(Tone.Yellow, "general_btn_ok", 40);

    public override Button EscapeButton => cancelButton;
    public override Button EnterButton => confirmButton;

    public DebugDropdownListView SetValues(IEnumerable<string> values, int defaultValue)
    {
        dropdown.Options = [.. values];
        // A failed search that gives -1 selects the first entry; a too large index is not lowered
        // here.
        dropdown.Chosen = Math.Max(0, defaultValue);
        return this;
    }

    /// <summary>False when there is nothing to choose.</summary>
    public bool GetValue(out string result)
    {
        bool isChosen = dropdown.Chosen < dropdown.Options.Count;
        result = isChosen ? dropdown.Options[dropdown.Chosen] : "";
        return isChosen;
    }

    /// <summary>Puts it between the dropdown and the keys.</summary>
    public void AddAdditionalWidget(Component widget)
    {
        // The widget is appended and then moved, so the column must already be built. With
        // dropdown, keys and widget the count is 3 and the index 1; a second widget gets 2 and
        // follows the first.
        column.With(widget);
        widget.Rect.Scale = Vector2.One;
        widget.Object.Index = column.Object.Children.Count - 2;
    }

    protected override Component Build() => column.With(dropdown, Keys(cancelButton, confirmButton));

    protected override void Created()
    {
        cancelButton.Clicked += () => Finish(isConfirmed: false);
        confirmButton.Clicked += () => Finish(isConfirmed: true);
    }

    void Finish(bool isConfirmed)
    {
        bool isChosen = GetValue(out string value);
        // Confirming an empty list counts as not confirmed.
        Answer(value, isConfirmed && isChosen);
    }
}
