namespace Quillfen.Kinlay.Common;

/// <summary>The visible part of a page that hosts the game.</summary>
public sealed record LayoutDimesions(int Width, int Height, int OffsetTop, int ScrollTop);
