/*
 * Shows the table of functions as a detailed and a compact list, with a search field and a row of
 * recent functions above them. Both lists are built once, when the window starts, and later only
 * hidden or shown. A click goes to LoadAndShowWidget, which stores the function in the history,
 * then runs it at once or swaps the lists for an input view until the answer comes. The compact
 * mode and the history live in the preferences, so they outlast the window. Content must run
 * before anything scrolls, because it creates the list.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Data.Profile;
using Halden.Developer.Inputs;
using Halden.Ui;
using Halden.Ui.Kit;
using Newtonsoft.Json;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Panel;

/// <summary>Lists the console's functions, finds and remembers them, and asks for the value that one needs.</summary>
[Template("debug")]
public sealed partial class DebugView : DeveloperWindow
{
    const string compactModeKey = "debug_compact_mode", historyKey = "debug_history";
    /// <summary>
    /// A search of up to two characters hides nothing; filtering starts at the third.
    /// </summary>
    const int historyLength = 3, longestIgnoredSearch = 2, compactColumns = 3;
    const float gap = 10;

    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly Keyboard keyboard = null!;
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly Scope diContainer = null!;
    [ZInject] readonly UserController userController = null!;

    readonly Text userIdLabel = Small("", Colors.Cream, 28), functionName = Heading(), functionDescription = Sentence("", 28);
    readonly Text emptyHistoryLabel = Small("console_history");
    readonly TextBox searchInput = new(icon: "search");
    readonly Toggle compactModeToggle = new();
    readonly Stack itemsContainer = Column(18), widgetsContainer = Column(28).Align(.5f, 1);
    readonly Stack detailContainer = Column(22), compactContainer = Column(22), historyContainer = Row(gap).Align(0, .5f);
    readonly StatusLine statusLine = new();
    readonly KitButton wipeButton = new(Tone.Slate, "console_wipe", 30);
    /// <summary>
    /// The items of the recent row, kept so that UpdateHistory can destroy them before it builds
    /// new ones.
    /// </summary>
    readonly List<SceneObject> history = [];
    /// <summary>
    /// The items that the search switches, by function name. A name has an item from each of the
    /// two lists, and functions with the same name share one entry. Items of the recent row are not
    /// in it.
    /// </summary>
    readonly Dictionary<string, List<SceneObject>> widgets = [];
    ScrollView list = null!;

    public bool CompactMode
    {
        get => preferences.GetInt(compactModeKey) == 1;
        set => preferences.Set(compactModeKey, value ? 1 : 0);
    }

    /// <summary>
    /// An open input comes first, so Escape leaves the input before it closes the console.
    /// </summary>
    public override Button? EscapeButton => OpenInput?.EscapeButton ?? closeButton;
    public override Button? EnterButton => OpenInput?.EnterButton;

    /// <summary>
    /// Looked up at each call, so no field has to be cleared when an input is destroyed. Null when
    /// none is open.
    /// </summary>
    DebugInputView? OpenInput => widgetsContainer.Object.GetBelow<DebugInputView>().LastOrDefault();
    CancellationToken Token => Object.Life;

    /// <summary>
    /// Called by the toggle and by Enabled. Exactly one of the two lists is active afterwards, and
    /// the list starts at its top because the two differ in height.
    /// </summary>
    public void OnCompactModeChanged(bool enabled)
    {
        CompactMode = enabled;
        detailContainer.Object.Active = !enabled;
        compactContainer.Object.Active = enabled;
        ScrollToTop();
    }

    public void OnSearchInputChanged(string text)
    {
        string term = text.Trim();
        foreach (var (name, items) in widgets)
        {
            // The length is that of the typed text, while the comparison uses the trimmed one and
            // ignores case: "sho" finds a function named "Show slots". Three spaces trim to an
            // empty term, which each name contains, so all items stay visible.
            bool isVisible = text.Length <= longestIgnoredSearch || name.Contains(term, StringComparison.OrdinalIgnoreCase);
            foreach (var item in items) item.Active = isVisible;
        }
        ScrollToTop();
    }

    public void OnWidgetClick(Widget widget) => LoadAndShowWidget(widget, Token).Forget();

    public async Task CreateItemViews(CancellationToken token)
    {
        // The table is read once, so the recent row and both lists share the same widget objects.
        Widget[] functions = [.. GetFunctions()];
        await UpdateHistory(functions, token);
        // Both lists are filled whatever the mode is, which is why switching needs no loading.
        await Task.WhenAll(
            CreateItemViews(functions, addToList: true, DetailGroup, DetailItem, detailContainer.Object, token),
            CreateItemViews(functions, addToList: true, CompactGroup, CompactItem, compactContainer.Object, token));
    }

    /// <param name="addToList">Whether the search hides and shows these items.</param>
    /// <param name="groupBlueprint">None for a list without headers.</param>
    public Task<SceneObject[]> CreateItemViews(
        IEnumerable<Widget> actions, bool addToList, Func<DebugGroupView>? groupBlueprint, Func<DebugItemView> itemViewBlueprint,
        SceneObject parent, CancellationToken token)
    {
        var items = new List<Task<SceneObject>>();
        foreach (var group in actions.GroupBy(widget => widget.Group))
        {
            // Without a blueprint there is no header, and the items go straight into the parent,
            // as in the recent row.
            var groupView = groupBlueprint?.Invoke();
            if (groupView != null)
            {
                groupView.ApplyGroup(group.Key);
                parent.Add(groupView.Object);
            }
            // AddRange starts the items at once and in order. CreateItemView adds its object to
            // the parent before its first await, so the order on the screen is that of the table,
            // whichever item finishes first.
            items.AddRange(group.Select(widget => CreateItemView(widget, addToList, itemViewBlueprint, groupView?.Items ?? parent, token)));
        }
        return Task.WhenAll(items);
    }

    public async Task<SceneObject> CreateItemView(
        Widget widget, bool addToList, Func<DebugItemView> itemViewBlueprint, SceneObject parent, CancellationToken token)
    {
        var item = itemViewBlueprint();
        // Must stay before the await below: the place in the parent is taken here.
        parent.Add(item.Object);
        await item.ApplyItem(widget, token);
        // Added after the item has been filled, so a click cannot run a function from an
        // unfinished item.
        item.onClick += OnWidgetClick;
        if (addToList)
        {
            // Does nothing when the name is known, which lets the second list add to the entry of
            // the first.
            widgets.TryAdd(widget.Name, []);
            widgets[widget.Name].Add(item.Object);
        }
        return item.Object;
    }

    public async Task LoadAndShowWidget(Widget widget, CancellationToken token)
    {
        // Done before the run, so a function that fails or is cancelled is remembered too.
        await AddInHistory(widget, token);
        // Shows the name just before the action runs; a message from the action then replaces it.
        widget.OnRunning = () => statusLine.Show(widget.Name);
        if (widget.GetBlueprintRef(settings) is not { } template)
        {
            await widget.ShowAndWait(null, token);
            return;
        }
        functionName.Value = widget.Name;
        functionDescription.Value = widget.Description;
        functionDescription.Object.Active = widget.Description != "";
        // The container is made visible before the input is created inside it.
        ShowInput(true);
        var input = Assetry.InstantiateSync<Component>(template, widgetsContainer.Object, diContainer).Object;
        try
        {
            // The wait is tied to the life of the input and not to the given token, so it ends
            // together with the view that was to answer.
            await widget.ShowAndWait(input, input.Life);
        }
        finally
        {
            // In a finally, so that the lists come back and the input goes away also after a
            // cancel or an exception.
            ShowInput(false);
            input.Destroy();
        }
    }

    /// <summary>A function that is in the row already leaves it as it is, so that quick clicks at its key all count.</summary>
    public Task AddInHistory(Widget widget, CancellationToken token)
    {
        string[] known = ReadHistory();
        // The newest name stands first, without duplicates. With A, B, C stored, running D gives
        // D, A, B; running B gives B, A, C.
        var names = known.Where(name => name != widget.Name).Prepend(widget.Name).Take(historyLength);
        preferences.Set(historyKey, JsonConvert.SerializeObject(names));
        // Tests the names read before the change. A known name changes the stored order alone, and
        // the row is not rebuilt.
        return known.Contains(widget.Name) ? Task.CompletedTask : UpdateHistory(GetFunctions(), token);
    }

    /// <summary>The row keeps the order of the table, so that a key does not move away under the pointer.</summary>
    public async Task UpdateHistory(IEnumerable<Widget> actions, CancellationToken token)
    {
        foreach (var item in history) item.Destroy();
        history.Clear();
        string[] names = ReadHistory();
        // Filters the table by the stored names: with C, A stored and a table of A, B, C, the row
        // shows A, C. The limit matters where several functions share a name.
        var recent = actions.Where(widget => names.Contains(widget.Name)).Take(historyLength);
        // These items stay out of the search, since they are destroyed at the next change of the
        // row.
        history.AddRange(await CreateItemViews(recent, addToList: false, groupBlueprint: null, CompactItem, historyContainer.Object, token));
        emptyHistoryLabel.Object.Active = history.Count == 0;
    }

    protected override Component Content()
    {
        wipeButton.Object.Add(new ClearPrefsButton());
        list = new(Column(48, detailContainer, compactContainer, wipeButton.Size(620, 84)).Pad(0, 0, 0, 24));
        var head = Row(20, Title("console_title", 50), Chip("player", userIdLabel), Space(), closeButton);
        var search = Row(18, searchInput.Grow(), Caption("console_compact", 28), compactModeToggle);
        // The row keeps its height while it is empty: the list must not move when the first function has run.
        var recent = Layers(emptyHistoryLabel.Fill(), historyContainer.Fill()).Height(72);
        // The scroll bar needs the list, so the list is created above.
        itemsContainer.With(search, recent, Row(0, list.Grow(), new ScrollBar(list).Width(28)).Grow());
        widgetsContainer.With(Titled(functionName), functionDescription).Pad(20, 30, 20, 0);
        // The items and the input area both grow; ShowInput keeps one of them active at a time,
        // and that one gets the space.
        return Column(20, head.Height(88), itemsContainer.Grow(), widgetsContainer.Grow(), statusLine);
    }

    protected override void Created()
    {
        ShowInput(false);
        searchInput.Field.Placeholder = localization.LocalizedOrKey("console_search");
        searchInput.Field.Submitted += RunOnlyResult;
        CloseOnEscape(searchInput.Field);
    }

    protected override void Enabled()
    {
        userIdLabel.Value = $"{userController.UserId}";
        // Set before the handler is added, so the handler is not called by it; the mode is applied
        // explicitly two lines below.
        compactModeToggle.IsOn = CompactMode;
        compactModeToggle.Changed += OnCompactModeChanged;
        OnCompactModeChanged(CompactMode);
        searchInput.Field.Changed += Search;
        keyboard.Typed += BeginSearch;
    }

    protected override void Disabled()
    {
        // Takes off what Enabled added, so that a window enabled again does not handle one event
        // twice. The handler for Submitted was added in Created and stays.
        compactModeToggle.Changed -= OnCompactModeChanged;
        searchInput.Field.Changed -= Search;
        keyboard.Typed -= BeginSearch;
    }

    protected override void Started()
    {
        // Not awaited: the window can be used while the items are still loading.
        CreateItemViews(Token).Forget();
        Search(); // Something may have been typed in the frame of the opening.
        if (!searchInput.Field.HasFocus) searchInput.Field.Activate();
    }

    static DebugGroupView DetailGroup() => new(Column(gap));
    static DebugGroupView CompactGroup() => new(Grid(compactColumns, gap, gap).Align(0, 1));
    static DebugItemView DetailItem() => new(isCompact: false);
    static DebugItemView CompactItem() => new(isCompact: true);

    void Search() => OnSearchInputChanged(searchInput.Field.Value);

    /// <summary>A click takes the focus from the search field; typing gives it back.</summary>
    void BeginSearch(string typed)
    {
        // The search field is disabled with its container while an input is open, so what is typed
        // there is not taken. The second test leaves typing alone while another window is the
        // current one.
        if (!searchInput.IsEnabled || guiController.GetCurrentPresenter(topBar: false) != debugPresenter) return;
        searchInput.Field.Activate();
        // Typing happened before the field had the focus, so the text is put in by hand or it
        // would be lost.
        searchInput.Field.Insert(typed);
    }

    /// <summary>A whole name counts as the only result, also where it is part of a longer one.</summary>
    void RunOnlyResult()
    {
        string term = searchInput.Field.Value.Trim();
        // Looks below the list and not the whole window, so the recent row is not counted as a
        // second result.
        DebugItemView[] found = [.. list.Object.GetBelow<DebugItemView>()];
        // With "Restart" and "Restart game" found, the term "restart" picks the first. Several
        // results and no exact name click nothing.
        var named = Array.Find(found, item => item.Object.Name.Equals(term, StringComparison.OrdinalIgnoreCase));
        (found is [var only] ? only : named)?.Click();
    }

    void ScrollToTop() => list.Content.AnchoredPosition = Vector2.Zero;

    /// <summary>
    /// Keeps the rule that either the lists or the input area is visible, not both.
    /// </summary>
    void ShowInput(bool isShown)
    {
        itemsContainer.Object.Active = !isShown;
        widgetsContainer.Object.Active = isShown;
    }

    /// <summary>A damaged history counts as empty.</summary>
    string[] ReadHistory()
    {
        try
        {
            // The JSON text null gives a null array, which also counts as empty.
            return JsonConvert.DeserializeObject<string[]>(preferences.GetText(historyKey, "[]")) ?? [];
        }
        catch (JsonException error)
        {
            EngineConsole.LogWarning($"The console's history is damaged: {error.Message}");
            // Overwritten so that the next read succeeds and does not warn again.
            preferences.Set(historyKey, "[]");
            return [];
        }
    }
}
