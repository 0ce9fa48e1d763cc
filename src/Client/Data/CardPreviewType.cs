using Quillfen.Stratum.Data;

namespace Halden.Data;

/// <summary>The shape that shows where a card acts.</summary>
public enum CardPreviewType
{
    [DataName("circle")] Circle,
    [DataName("rect")] Rect,
}
