namespace Halden.Ui.Carousel.Sources;

/// <summary>Items whose sizes are known when they are appended, and never change: it has no events to raise.</summary>
public sealed class CarouselElementsHolder : IScrollElementsHolder
{
    readonly List<CarouselElement> elements = [];

    public event EventHandler<SizeChangedEventArgs>? OnElementSizeChanged { add { } remove { } }
    public event EventHandler<ElementsHolderChangedArgs>? OnHolderChanged { add { } remove { } }

    public int TotalCount => elements.Count;

    public void AddElement(float size) => elements.Add(new(elements is [.., var last] ? last.Position + last.Size : 0, size));

    public float GetElementSize(int index) => elements[index].Size;
    public float GetElementPosition(int index) => elements[index].Position;
    public int FindElementOnPosition(float position) => CarouselElement.Find(elements, position);
    public void Clear() => elements.Clear();
}
