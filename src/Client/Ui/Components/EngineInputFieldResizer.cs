using Engine;

namespace Halden.Ui.Components;

/// <summary>Beside a text field: makes it as wide as its text, or as its placeholder while it is empty.</summary>
public sealed class EngineInputFieldResizer : Component
{
    public RectTransform RectTransform => Rect;
    public TextField InputField => Object.Get<TextField>()!;

    public void SetDirty() => Relayout();

    /// <summary>Fits the width at once, and not with the next layout.</summary>
    public void SetLayoutHorizontal() => Rect.Size = Rect.Size with { X = Rect.Wish(0) };

    /// <summary>The height is the field's own affair.</summary>
    public void SetLayoutVertical() { }

    // The field asks for a new layout itself whenever its text changes.
    protected override void Enabled() => Rect.Fits = true;
    protected override void Disabled() => Rect.Fits = false;
}
