using Engine;

namespace Halden.Ui.Components;

/// <summary>Beside a text field: makes it as wide as its text, or as its placeholder while it is empty.</summary>
public sealed class EngineInputFieldResizer : Component
{
    public RectTransform RectTransform => Rect;
    public TextField InputField => Object.Get<TextField>()!;

    public void SetDirty() => Relayout();

    // The field asks for a new layout itself whenever its text changes.
    protected override void Enabled() => Rect.Fits = true;
    protected override void Disabled() => Rect.Fits = false;
}
