using Engine;

namespace Halden.Ui.Kit;

/// <summary>The background of a page: two tones of its hue under a lattice of sleeping tiles.</summary>
public sealed class PageBackground(Hue hue) : Widget
{
    readonly Image color = new();

    /// <summary>May change in every frame while pages turn.</summary>
    public Hue Hue
    {
        get;
        set
        {
            field = value;
            color.Sprite = new ShadeFace(value.Top, value.Bottom);
        }
    } = hue;

    protected override Component Build()
    {
        Hue = Hue;
        return Pieces.Layers(color.Fill(), new MainBackground().Fill());
    }
}
