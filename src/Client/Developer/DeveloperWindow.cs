using Engine;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer;

/// <summary>The frame of the console and the log. It leaves the corner key in sight.</summary>
public abstract class DeveloperWindow : BaseView
{
    static readonly Edges margin = new(24, 40, 24, 190);

    public readonly KitButton closeButton = new KitButton(Tone.Red, Icon("close", 39)).Size(88, 88);
    readonly Button outside = new() { IsBackdrop = true };

    public override Button? EscapeButton => closeButton;

    protected abstract Component Content();

    protected sealed override Component Build()
    {
        outside.Clicked += closeButton.Click;
        var plate = Column(0, Content().Grow()).Pad(30, 28, 30, 28).On(Plate(1, 36)).Fill(margin);
        return Layers(outside.Fill().With(new Image(Dark(.35f)).Fill()), Layers(plate).OnStage());
    }

    /// <summary>A search field is mostly focused, and would otherwise take the first Escape for itself.</summary>
    protected void CloseOnEscape(TextField field) => field.Ended += isCancelled =>
    {
        if (isCancelled) closeButton.Click();
    };
}
