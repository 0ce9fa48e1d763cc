using Quillfen.Stratum.Utils;

namespace Halden.Ui.Carousel;

/// <summary>An item that is in the window, with its element.</summary>
public readonly record struct ScrollNode(int Index, IScrollElement ScrollElement)
{
    public IScrollElement ScrollElement { get; } = ScrollElement.CheckArgumentForNull(nameof(ScrollElement));
}
