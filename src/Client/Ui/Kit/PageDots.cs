using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>A node for each page; that of the shown one is large and gold.</summary>
public sealed class PageDots(int count) : Widget
{
    readonly Stack nodes = Row(20);

    /// <summary>Shows with the next page that is set.</summary>
    public int Count { get; set; } = count;

    public int Current
    {
        get;
        set
        {
            field = value;
            foreach (var node in nodes.Object.Children.ToArray()) node.Destroy();
            for (int page = 0; page < Count; page++)
                nodes.With(page == value ? Node(28, Colors.Of("#FFE97A"), Colors.Of("#FFB01F")) : Node(20, Colors.Of("#6A59A4"), Colors.Of("#6A59A4")));
        }
    }

    protected override Component Build()
    {
        Current = Current;
        return nodes.Height(40);
    }
}
