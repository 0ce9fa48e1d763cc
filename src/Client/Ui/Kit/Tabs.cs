/*
 * Builds one button per name and keeps the index of the chosen one. A tap goes through Choose,
 * which sets Chosen and then raises Changed; code that sets Chosen only restyles the buttons. The
 * order of the names fixes the indices that listeners receive.
 */
using Engine;
using Halden.Common;
using Halden.Services.Audio;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>A row of names in a well, one of which is chosen.</summary>
public sealed class Tabs(params string[] names) : Widget
{
    readonly List<Tab> tabs = [];

    /// <summary>The player has chosen another one.</summary>
    public event Action<int>? Changed;

    public int Chosen
    {
        get;
        set
        {
            field = value;
            // Before Build the list is empty and the value is only stored. An index outside the
            // list leaves no tab marked.
            for (int i = 0; i < tabs.Count; i++) tabs[i].IsChosen = i == value;
        }
    }

    protected override Component Build()
    {
        var row = Row(0).Pad(4);
        foreach (string name in names)
        {
            // Each handler needs its own copy; reading tabs.Count at the time of the tap would
            // give the final count.
            int index = tabs.Count;
            var tab = new Tab(name);
            tab.Clicked += () => Choose(index);
            tabs.Add(tab);
            row.With(tab.Grow());
        }
        // Applies the stored index to the tabs that now exist.
        Chosen = Chosen;
        return row.On(Well(17, .6f)).Height(72);
    }

    void Choose(int index)
    {
        if (index == Chosen) return;
        Chosen = index;
        Changed?.Invoke(index);
    }

    sealed class Tab : Button
    {
        static readonly Sprite face = new RowFace("#8A76CE", "#5F4DA0", .5f, 14);
        readonly Image back = new();
        readonly Text label;

        public Tab(string name)
        {
            label = Label(name, 31);
            Object.Name = name;
            this.With(back.Fill(), label.Fill(8));
            Object.Add(new ButtonPlaySound(AudioConstant.tabChange));
        }

        public bool IsChosen
        {
            set
            {
                back.Sprite = value ? face : null;
                label.Color = value ? Colors.Cream : Colors.Quiet;
            }
        }
    }
}
