namespace Halden.Ui.Carousel.Grids;

public sealed record GridLineParams(int maxGridLineSize = 0, float horizontalSpacing = 0, float verticalSpacing = 0)
{
    public const int DefaultMaxGridLineSize = 3;
    public const float DefaultHorizontalSpacing = 24, DefaultVerticalSpacing = 30;

    public static readonly GridLineParams @default = new(DefaultMaxGridLineSize, DefaultHorizontalSpacing, DefaultVerticalSpacing);
}
