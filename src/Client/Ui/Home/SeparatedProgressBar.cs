/*
 * Draws progress from zero to a whole maximum as three lines over one another, with nodes at the
 * whole numbers. ApplyValues stores the amounts and rebuilds the nodes between the ends;
 * UpdateView then stretches the lines and sorts the nodes by what is reached. Setting Gain only
 * runs UpdateView, so the nodes stay.
 */
using Engine;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Home;

/// <summary>A way in sections of equal length, with a node at each end and a numbered one between two sections.</summary>
public sealed class SeparatedProgressBar : Widget
{
    readonly Image featureProgressRect = Line(Filling.Best), gainRect = Line(Filling.Ready), progressRect = Line(Filling.Gold);
    /// <summary>
    /// Reached separators lie in the upper root, the others in the lower one; UpdateView moves them
    /// between the two.
    /// </summary>
    readonly Stack separatorRootUnder = Layers(), separatorRootOver = Layers();
    readonly List<BarSeparatorView> separatorViews = [];
    readonly Node start = new(), end = new();
    float currentAmount, currentFeature;
    int currentMaxAmount;

    /// <summary>Shows a fresh gain: up to this amount the way shines green.</summary>
    public float Gain
    {
        get;
        set
        {
            field = value;
            UpdateView();
        }
    }

    public float GetAmount() => currentAmount;
    public float GetFeatureAmount() => currentFeature;
    public int GetMaxAmount() => currentMaxAmount;

    /// <summary>
    /// Finds only the nodes between the ends, so 0, the maximum and unknown numbers give null.
    /// </summary>
    public RectTransform? GetSeparator(int number) => separatorViews.Find(separator => separator.Number == number)?.Rect;

    /// <param name="feature">A larger amount, which shows paler.</param>
    public void ApplyValues(float amount, float feature, int maxAmount)
    {
        // The old separators have to go first, or they would stay among the new ones.
        ClearValues();
        currentAmount = amount;
        currentFeature = feature;
        currentMaxAmount = maxAmount;
        // A maximum of 4 gives separators 1, 2 and 3 at .25, .5 and .75 of the length; a maximum
        // of 1 or less gives none.
        for (int number = 1; number < maxAmount; number++)
        {
            var separator = CreateSeparator(separatorRootOver.Object);
            separator.SetNumber(number, (int)amount);
            separatorViews.Add(separator.Pin((float)number / maxAmount, .5f));
        }
        end.SetNumber(maxAmount, (int)amount);
        UpdateView();
    }

    public void UpdateView()
    {
        Stretch(progressRect, currentAmount);
        Stretch(gainRect, Gain);
        Stretch(featureProgressRect, currentFeature);
        // The larger of the two counts: with amount 2 and Gain 3, separator 3 is reached as well.
        float reached = Math.Max(currentAmount, Gain);
        foreach (var separator in separatorViews)
        {
            var root = reached >= separator.Number ? separatorRootOver : separatorRootUnder;
            separator.Object.MoveTo(root.Object);
            separator.UpdateView((int)reached);
        }
        end.UpdateView((int)reached);
    }

    /// <summary>
    /// Removes the separators only; amounts and lines stay until ApplyValues sets them anew.
    /// </summary>
    public void ClearValues()
    {
        foreach (var separator in separatorViews) separator.Object.Destroy();
        separatorViews.Clear();
    }

    /// <summary>
    /// Does not enter the node in separatorViews. A caller has to do that, or UpdateView and
    /// ClearValues will pass it over.
    /// </summary>
    public BarSeparatorView CreateSeparator(SceneObject parent)
    {
        var separator = new Node();
        parent.Add(separator.Object);
        return separator;
    }

    protected override Component Build()
    {
        var groove = new FillFace(Colors.Outline, Colors.Outline, 7, Outline: 4, Gloss: 0);
        start.SetNumber(0, 0);
        // Before ApplyValues the maximum is 0, so this hides all three lines.
        UpdateView();
        // A node is larger than the line, which would cut into it: also what is not reached yet lies on top.
        var nodes = Layers(separatorRootUnder.Fill(), separatorRootOver.Fill(), start.Pin(0, .5f), end.Pin(1, .5f));
        // Later layers cover earlier ones, so the feature line shows only where it reaches beyond
        // gain and progress.
        return Layers(featureProgressRect, gainRect, progressRect, nodes.Fill()).On(groove).Height(22);
    }

    void Stretch(Image line, float amount)
    {
        // Held to the full length: 6 of 4 gives 1, 1 of 4 gives .25. A maximum of 0 gives 0 and
        // avoids the division.
        float part = currentMaxAmount > 0 ? Math.Min(1, amount / currentMaxAmount) : 0;
        line.Object.Active = part > 0;
        // Line fills its parent, so moving the right anchor alone sets the length from the left
        // edge.
        line.Rect.AnchorMax = new(part, 1);
    }

    static Image Line(Filling filling) => new Image(new FillFace(filling.Top, filling.Bottom, 7)) { CatchesTaps = false }.Fill();

    /// <summary>Gold once it is reached.</summary>
    sealed class Node : BarSeparatorView
    {
        /// <summary>
        /// A number equal to the amount counts as reached.
        /// </summary>
        public override void UpdateView(int currentAmount) => image.Sprite = TrackNode(Number <= currentAmount);

        protected override Component Build() => base.Build().Size(34, 34);
    }
}
