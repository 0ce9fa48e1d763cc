/*
 * Asks the developer for one line of text. The setters return the view, so that they can be
 * chained before the question is awaited. The confirm key, and Enter through it, run Confirm,
 * which passes the text to Answer only if GetResult accepts it. A subclass can override GetResult
 * to check or convert the text.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Inputs;

[Template("debug_input_field")]
public class DebugInputFieldView : DebugInputView
{
    protected readonly TextBox inputField = new();
    protected readonly KitButton cancelButton = new(Tone.Slate, "general_btn_cancel", 40), confirmButton = new(Tone.Yellow, "general_btn_ok", 40);
    bool allowEmpty;

    public override Button EscapeButton => cancelButton;
    public override Button EnterButton => confirmButton;

    public DebugInputFieldView SetText(string? text)
    {
        inputField.Field.Value = text ?? "";
        return this;
    }

    public DebugInputFieldView SetContentType(ContentType contentType)
    {
        inputField.Field.ContentType = contentType;
        return this;
    }

    /// <summary>
    /// Without this call an empty text is refused; one made of spaces passes either way, as nothing
    /// is trimmed.
    /// </summary>
    public DebugInputFieldView AllowEmpty(bool allow)
    {
        allowEmpty = allow;
        return this;
    }

    /// <summary>Whether the text can be confirmed, and what it stands for.</summary>
    public virtual bool GetResult(out string result)
    {
        result = inputField.Field.Value;
        return allowEmpty || result != "";
    }

    protected override Component Build() => Column(Gap, inputField, Keys(cancelButton, confirmButton));

    protected override void Created()
    {
        // Cancelling skips GetResult, so the text is handed over as it stands, marked as not
        // confirmed.
        cancelButton.Clicked += () => Answer(inputField.Field.Value, isConfirmed: false);
        confirmButton.Clicked += Confirm;
        // Goes through the key's click, so that Enter and the mouse share one path.
        inputField.Field.Submitted += confirmButton.Click;
        PassEscape(inputField.Field);
    }

    protected override void Started() => inputField.Field.Activate();

    void Confirm()
    {
        // A refused text leaves the question open and gives the field its focus back.
        if (GetResult(out string result)) Answer(result, isConfirmed: true);
        else FocusAgain().Forget();
    }

    /// <summary>Enter and a click both take the focus away, after this frame's handlers have run.</summary>
    async Task FocusAgain()
    {
        await Wait.NextFrame(Object.Life);
        inputField.Field.Activate();
    }
}
