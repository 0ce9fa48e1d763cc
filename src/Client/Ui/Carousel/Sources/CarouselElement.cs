namespace Halden.Ui.Carousel.Sources;

public readonly record struct CarouselElement(float Position, float Size)
{
    /// <summary>The last of the ordered elements that starts at or before a position, else 0. By halving: lists are long.</summary>
    internal static int Find(List<CarouselElement> elements, float position)
    {
        int low = 0, high = elements.Count - 1;
        while (low < high)
        {
            int middle = (low + high + 1) / 2;
            if (elements[middle].Position <= position) low = middle;
            else high = middle - 1;
        }
        return low;
    }
}
