/*
 * Lays numbered tiles out on pages that snap into place, with a row of marks and an indicator
 * below. Build hands the scroll view one page and one mark as patterns, then adds the tiles one by
 * one; 17 tiles fill two pages and put one on a third.
 */
using Engine;
using Halden.Ui.Components;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Lists;

/// <summary>Numbered tiles, eight to a page.</summary>
public sealed class PagedListPage(int count) : Widget
{
    const float pageWidth = 1000, pageHeight = 1100;

    /// <summary>
    /// Null until Build has run.
    /// </summary>
    public SnapScrollRect Pages { get; private set; } = null!;

    protected override Component Build()
    {
        var mark = Node(24, Colors.Line, Colors.Line);
        var indicator = Node(34, Colors.Soft, Colors.Mana).Pin(.5f, .5f).Named("indicator");
        var marks = Row(28, mark, indicator).Height(40);
        var page = Grid(2, 24, 24).Align(.5f, 1).Size(pageWidth, pageHeight);
        Pages = new(Row(0), indicator, page, mark) { easing = Ease.OutCubic, switchSpeed = 3, speedForNextElement = 1 };
        // Four rows take 4 * 250 + 3 * 24 = 1072 of the page's 1100; a fifth would not fit.
        for (int number = 1; number <= count; number++) Pages.AddItem(Layers(Label($"{number}", 64)).On(Tile()).Size(470, 250).Object);
        return Column(40, new PageBackground(Hue.Shop).Fill(), Title("Pages"), Pages.Size(pageWidth, pageHeight).Named("pages"), marks);
    }
}
