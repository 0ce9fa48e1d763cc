using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>A window in the middle of a darkened screen; it is as high as its content.</summary>
public abstract class Popup : BaseView
{
    readonly Group fade = new();
    Stack plate = null!;

    protected virtual float Width => 920;
    protected virtual Sprite Face => Plate(1, 36);
    /// <summary>In seconds.</summary>
    protected virtual float FadeTime => .15f;
    /// <summary>The room between the plate's edges and the content.</summary>
    protected virtual Edges Inset => new(36, 40, 36, 36);

    /// <summary>Is pressed by a click beside the plate.</summary>
    protected virtual Button? Outside => null;

    protected abstract Component Content();

    protected sealed override Component Build()
    {
        plate = Column(0, Content()).Pad(Inset.Left, Inset.Top, Inset.Right, Inset.Bottom).On(Face).Width(Width).Pin(.5f, .5f);
        plate.Object.Add(fade);
        var shade = new Image(Dark()).Fill();
        return Layers(Outside is { } button ? button.Fill().With(shade) : shade, plate);
    }

    protected override void Enabled()
    {
        fade.Alpha = 0;
        fade.FadeTo(1, FadeTime).Follow(Timing.Unscaled);
    }
}
