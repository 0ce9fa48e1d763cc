/*
 * Offers a list of answers as buttons and passes the text of the clicked one to Answer, which
 * completes the open question in the base class. SetButtons replaces the whole set each time.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Inputs;

/// <summary>A key for each answer, below one that cancels.</summary>
[Template("debug_buttons")]
public sealed class DebugButtonListView : DebugInputView
{
    readonly Stack column = Column(Gap);
    readonly List<KitButton> buttons = [];

    /// <summary>
    /// Relies on the cancel key being added first; before SetButtons there is no key and this is
    /// null.
    /// </summary>
    public override Button? EscapeButton => buttons.FirstOrDefault();

    public void SetButtons(IEnumerable<string> keys)
    {
        foreach (var button in buttons) button.Object.Destroy();
        buttons.Clear();
        Add(Tone.Slate, "<CANCEL>", () => Answer("cancel", isConfirmed: false));
        foreach (string key in keys) Add(Tone.Blue, key, () => Answer(key, isConfirmed: true));
    }

    protected override Component Build() => column;

    void Add(Tone tone, string text, Action answer)
    {
        var button = new KitButton(tone, "", 40) { Text = Markup.Plain(text) }.Height(KeyHeight).Named(text);
        button.Clicked += answer;
        buttons.Add(button);
        column.With(button);
    }
}
