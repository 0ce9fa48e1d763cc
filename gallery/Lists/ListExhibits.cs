using Engine;

namespace Gallery.Lists;

/// <summary>The lists that any window may use. They are best tried by hand: <c>--try NAME</c>.</summary>
static class ListExhibits
{
    [Exhibit("carousel_list")]
    static Component List() => new CarouselListPage(1000);

    [Exhibit("carousel_sheet")]
    static Component Sheet(Scope scope) => new CarouselSheetPage(scope, 200);

    [Exhibit("paged_list")]
    static Component Pages() => new PagedListPage(17);
}
