/*
 * Displays a text set by SetText until the developer closes it, with Enter and Escape both leading
 * to the same key. Closing answers the question that WaitClose has opened.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Inputs;

/// <summary>Only shows a text.</summary>
[Template("debug_label")]
public sealed class DebugLabelView : DebugInputView
{
    readonly Text labelField = Sentence("", 32);
    readonly KitButton closeButton = new(Tone.Slate, "general_btn_close", 40);

    public override Button EscapeButton => closeButton;
    public override Button EnterButton => closeButton;

    public void SetText(string text) => labelField.Value = text;

    /// <summary>
    /// Hides the result, which holds nothing of use, but cancellation still reaches the caller.
    /// </summary>
    public Task WaitClose(CancellationToken token) => WaitResult(token);

    protected override Component Build() => Column(Gap, Column(0, labelField).Pad(28, 28, 28, 0).On(RowPlate()), closeButton.Height(KeyHeight));

    protected override void Created() => closeButton.Clicked += () => Answer("", isConfirmed: false);
}
