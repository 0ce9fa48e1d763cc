/*
 * Shows the log lines that pass a search and a kind filter, with a pane for the whole text of the
 * chosen one. Show only stores the collection and marks the list stale; Tick rebuilds it later,
 * when nothing stands in the way. A change of the search or the tab rebuilds it at once. The
 * carousel gets its rows from CreateElement and gives them back through DisposeElement, which
 * keeps them in spareRows for the next call.
 */
using Engine;
using Halden.Services.Localization;
using Halden.Ui.Carousel;
using Halden.Ui.Carousel.Sources;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Log;

/// <summary>The log with its newest line on top. It follows the log while it is scrolled to there, and else stands still to be read.</summary>
[Template("debug_log")]
public sealed class LogView : DeveloperWindow, IScrollElementFactory, ITickable
{
    const float rowHeight = 52, rowGap = 4;
    const int longestDetail = 4000;
    const double refreshSeconds = .25;

    [ZInject] readonly Clipboard clipboard = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly LocalizationService localization = null!;

    public readonly KitButton clearButton = new(Tone.Slate, "log_clear", 26);
    readonly KitButton copyButton = new(Tone.Blue, Icon("copy", 36)) { IsInteractable = false };
    readonly Text countLabel = Small("", Colors.Cream, 28), detailLabel = Sentence("log_hint", 23);
    readonly TextBox searchInput = new(icon: "search");
    readonly Tabs kindTabs = new("log_all", "log_warnings", "log_errors");
    readonly ScrollRectCarouselView list = new(new CarouselScrollRect(Layers()));
    readonly ListDataSource<LogLine> shown = new(new CarouselEqualSizeElementsHolder(rowHeight, 0, rowGap));
    readonly Stack<LogRow> spareRows = [];
    CarouselPresenter carousel = null!;
    IReadOnlyCollection<LogLine> lines = [];
    /// <summary>
    /// Stays set when its line drops out of the log or the filter, so the detail and the copy
    /// button go on working for it.
    /// </summary>
    LogLine? chosen;
    bool isStale;
    double nextRefresh;

    /// <summary>Cheap enough for every line: the list follows a few times a second.</summary>
    /// <param name="all">The oldest first.</param>
    public void Show(IReadOnlyCollection<LogLine> all)
    {
        // This is the caller's own collection, not a copy, so lines.Count is current even before
        // the next rebuild.
        lines = all;
        isStale = true;
    }

    public void Tick()
    {
        // Less than one row from the top still counts as the top. An empty log counts as followed
        // from any position, so that a cleared log also empties a list that was scrolled down.
        bool isFollowing = list.CurrentScrollPosition < rowHeight || lines.Count == 0;
        // A row that is made anew between press and release would lose its click.
        bool isPressed = list.Object.GetBelow<Button>().Any(row => row.IsPressed);
        if (isStale && isFollowing && !isPressed && clock.Unscaled >= nextRefresh) Refresh();
    }

    public ValueTask<IScrollElement> CreateElement(int index)
    {
        var row = spareRows.Count > 0 ? spareRows.Pop() : new(rowHeight, Choose);
        row.Object.MoveTo(list.ItemsRoot);
        // Compared by reference because records are equal by value: two identical messages with
        // the same time would otherwise both be marked.
        row.Show(shown.GetData(index), isChosen: ReferenceEquals(shown.GetData(index), chosen));
        row.OnCreate(list, index);
        return new(row);
    }

    public void DisposeElement(IScrollElement element)
    {
        var row = (LogRow)element;
        row.OnDispose();
        row.Hide();
        spareRows.Push(row);
    }

    protected override Component Content()
    {
        detailLabel.Align = 0;
        var head = Row(20, Title("log_title", 50), Chip("sort", countLabel), Space(), clearButton.Height(68), closeButton);
        var detail = new ScrollView(Column(0, detailLabel).Pad(20, 14, 100, 14)).Fill();
        var detailWell = Layers(detail, copyButton.Size(72, 72).Pin(1, 1, -50, -50)).On(Well(17, .6f));
        var rows = Row(0, list.Grow(), new ScrollBar(list.RawScrollRect).Width(28));
        return Column(18, head.Height(88), searchInput, kindTabs, rows.Grow(), detailWell.Height(360));
    }

    protected override void Created()
    {
        carousel = new(shown, this);
        list.Bind(carousel);
        carousel.Bind(list);
        searchInput.Field.Placeholder = localization.LocalizedOrKey("console_search");
        searchInput.Field.Changed += Filter;
        kindTabs.Changed += _ => Filter();
        // Copies the whole text with its stack trace, even where the detail pane has cut it at
        // 4000 characters.
        copyButton.Clicked += () => clipboard.Text = $"{chosen}";
        CloseOnEscape(searchInput.Field);
    }

    protected override void Started() => searchInput.Field.Activate();

    void Filter()
    {
        // The old position means nothing in a new selection, and from the top Tick follows the log
        // again.
        list.SetScrollPosition(0);
        Refresh();
    }

    void Refresh()
    {
        isStale = false;
        // Set by every rebuild, so after a change of the filter Tick also waits a quarter of a
        // second.
        nextRefresh = clock.Unscaled + refreshSeconds;
        // The lines come oldest first, so they are reversed to put the newest on top.
        shown.UpdateData(lines.Where(IsWanted).Reverse());
        carousel.ReloadData();
        // "12 / 340" means that 12 of the 340 kept lines pass the filter.
        countLabel.Value = $"{shown.TotalCount} / {lines.Count}";
    }

    bool IsWanted(LogLine line)
    {
        bool isOfKind = kindTabs.Chosen switch
        {
            0 => true,
            1 => line.Kind == ConsoleLineKind.Warning,
            _ => line.IsError,
        };
        // An empty search is contained in every text and so filters nothing out. Only the message
        // is searched, not the stack trace.
        return isOfKind && line.Text.Contains(searchInput.Field.Value.Trim(), StringComparison.OrdinalIgnoreCase);
    }

    void Choose(LogLine line)
    {
        chosen = line;
        string whole = $"{line}";
        detailLabel.Value = Markup.Plain(whole.Length <= longestDetail ? whole : whole[..longestDetail] + "…");
        copyButton.IsInteractable = true;
        // A row gets its mark only when it is created, so the rows are made again to move it. The
        // data stays as it was, and a list that is being read does not jump to newer lines.
        carousel.ReloadData();
    }
}
