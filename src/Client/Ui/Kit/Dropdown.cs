/*
 * Shows a name on a closed face and builds the list anew each time it opens. A tap on the face
 * calls Open or Close, depending on whether a list exists; Open makes one button for each option
 * through Option. A tap on an option closes the list, stores the index and raises Changed.
 */
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>Shows the chosen one of several names; a tap opens the list of all.</summary>
public sealed class Dropdown : Widget
{
    const float line = 72;
    /// <summary>In rows. The half shows that a list goes on.</summary>
    const float longest = 7.5f;
    readonly Text label = Label("", 32);
    readonly Button face = new();
    /// <summary>
    /// The only record of being open: null or destroyed means closed.
    /// </summary>
    Component? list;

    /// <summary>The player has chosen another one.</summary>
    public event Action<int>? Changed;

    public IReadOnlyList<string> Options { get; set { field = value; Show(); } } = [];
    /// <summary>-1 for none.</summary>
    public int Chosen { get; set { field = value; Show(); } }
    /// <summary>Is shown while none is chosen.</summary>
    public string Placeholder { get; set { field = value; Show(); } } = "";

    protected override Component Build()
    {
        label.Align = 0;
        return face.With(Row(12, label.Grow(), Icon("arrow_down", 30, 0, Colors.Sentence)).Pad(22, 0, 20, 0).Fill()).On(Well(17, .6f)).Height(line);
    }

    protected override void Created() => face.Clicked += () =>
    {
        if (list.Exists()) Close();
        else if (Options.Count > 0) Open();
    };

    /// <summary>
    /// The list must not stay open when the dropdown is disabled.
    /// </summary>
    protected override void Disabled() => Close();

    /// <summary>
    /// An index outside the options, such as -1, gives the placeholder.
    /// </summary>
    void Show() => label.Value = Markup.Plain(Options.ElementAtOrDefault(Chosen) ?? Placeholder);

    /// <summary>The list lies over everything else, and a tap beside it closes it.</summary>
    void Open()
    {
        var rows = Column(4).Pad(8);
        for (int i = 0; i < Options.Count; i++) rows.With(Option(i));
        // Large enough to reach past the screen from wherever the dropdown stands. It is the first
        // child, so the plate with the rows lies above it.
        var beside = new Button { IsBackdrop = true }.On(null).Size(10_000, 10_000).Pin(.5f, .5f);
        beside.Clicked += Close;
        // Rows of 72 with gaps of 4 and a padding of 8 at both ends: three options need 3 * 76 +
        // 12 = 240. From eight on it stays at 7.5 * 76 + 12 = 582 and scrolls.
        float height = Math.Min(Options.Count, longest) * (line + 4) + 12;
        list = Layers(beside, Layers(new ScrollView(rows).Fill()).On(Plate()).Height(height).Fill()).Fill();
        // Child 1 is the plate, after the backdrop. It takes the width of the face and hangs from
        // its lower edge with a gap of 8.
        var place = list.Object.Children[1].Rect;
        place.AnchorMin = new(0, 0);
        place.AnchorMax = new(1, 0);
        place.Pivot = new(.5f, 1);
        place.SizeDelta = new(0, height);
        place.AnchoredPosition = new(0, -8);
        list.Object.Add(new DrawOrder(DrawOrder.Foreground));
        Object.Add(list.Object);
    }

    Button Option(int index)
    {
        var text = Label(Markup.Plain(Options[index]), 30, index == Chosen ? Colors.Neutral : null);
        text.Align = 0;
        var face = index == Chosen ? new RowFace("#5B4A95", "#4A3B7C", Cut: 14) : null;
        var option = new Button().With(text.Fill(new Edges(16, 0, 16, 0))).On(face).Height(line).Named($"option_{index}");
        option.Clicked += () =>
        {
            // Closes first, so that handlers of Changed find the list gone. Tapping the option
            // already chosen only closes it, and setting Chosen from code does not raise the
            // event.
            Close();
            if (index == Chosen) return;
            Chosen = index;
            Changed?.Invoke(index);
        };
        return option;
    }

    void Close()
    {
        if (list.Exists()) list.Object.Destroy();
        list = null;
    }
}
