/*
 * Lists named values that can each be edited and acted on while the view stays open. SetValues
 * builds the rows, and each row's key raises onAction with its name and current text. That does
 * not answer the question in the base class; only the close key does, which ends WaitClose.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Inputs;

/// <summary>Rows of a name, a value to edit and a key that acts on both.</summary>
[Template("debug_key_value_list")]
public sealed class DebugKeyValueListView : DebugInputView
{
    readonly Stack rows = Column(Gap);
    readonly KitButton closeButton = new(Tone.Slate, "general_btn_close", 40);

    /// <summary>With the row's name and what stands in its field.</summary>
    public event Action<string, string>? onAction;

    public override Button EscapeButton => closeButton;

    /// <summary>
    /// Adds to the rows already there, so a second call puts its rows below the first ones. Without
    /// an action name the keys read "OK".
    /// </summary>
    public void SetValues(IEnumerable<KeyValuePair<string, string>> values, ContentType contentType, string? actionName)
    {
        foreach (var (key, value) in values) rows.With(MakeRow(key, value, contentType, actionName ?? "OK"));
    }

    public Task WaitClose(CancellationToken token) => WaitResult(token);

    protected override Component Build() => Column(2 * Gap, rows, closeButton.Height(KeyHeight));

    protected override void Created() => closeButton.Clicked += () => Answer("", isConfirmed: false);

    Stack MakeRow(string key, string value, ContentType contentType, string actionName)
    {
        var name = Label("", 34).Width(280);
        name.Value = Markup.Plain(key);
        name.Align = 0;
        var input = new TextBox().Named("input");
        input.Field.ContentType = contentType;
        input.Field.Value = value;
        var action = new KitButton(Tone.Lime, actionName, 36).Size(180, 84).Named("action");
        // The text is read at the click, not when the row is made, so edits are included.
        action.Clicked += () => onAction?.Invoke(key, input.Field.Value);
        input.Field.Submitted += action.Click;
        // Needed in each row, since the focused field would otherwise keep Escape from the close
        // key.
        PassEscape(input.Field);
        return Row(Gap, name, input.Grow(), action).Named(key);
    }
}
