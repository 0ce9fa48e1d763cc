using Engine;
using Halden.App;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Home;

/// <summary>A bar in numbered sections. A second, paler fill shows an amount that is still to come.</summary>
public sealed class SeparatedProgressBar(float height = 34, Filling? filling = null) : Widget
{
    const float separatorWidth = 4, inset = 4;

    [ZInject] readonly GameSettings settings = null!;
    readonly Bar progressRect = new(height, filling ?? Filling.Gold, hasWell: false);
    readonly Stack separatorRootUnder = Layers(), separatorRootOver = Layers();
    readonly List<BarSeparatorView> separatorViews = [];
    float currentAmount, currentFeature;
    int currentMaxAmount;

    public float GetAmount() => currentAmount;
    public float GetFeatureAmount() => currentFeature;
    public int GetMaxAmount() => currentMaxAmount;

    public RectTransform? GetSeparator(int number) => separatorViews.Find(separator => separator.Number == number)?.Rect;

    public void ApplyValues(float amount, float feature, int maxAmount)
    {
        ClearValues();
        currentAmount = amount;
        currentFeature = feature;
        currentMaxAmount = maxAmount;
        for (int number = 1; number < maxAmount; number++)
        {
            var separator = CreateSeparator(separatorRootOver.Object);
            separator.SetNumber(number, (int)amount);
            separatorViews.Add(separator.Pin((float)number / maxAmount, .5f));
        }
        UpdateView();
    }

    public void UpdateView()
    {
        progressRect.Value = currentMaxAmount > 0 ? currentAmount / currentMaxAmount : 0;
        progressRect.Next = currentMaxAmount > 0 ? currentFeature / currentMaxAmount : 0;
        foreach (var separator in separatorViews)
        {
            var root = currentAmount >= separator.Number ? separatorRootOver : separatorRootUnder;
            separator.Object.MoveTo(root.Object);
            separator.UpdateView((int)currentAmount);
        }
    }

    public void ClearValues()
    {
        foreach (var separator in separatorViews) separator.Object.Destroy();
        separatorViews.Clear();
    }

    public BarSeparatorView CreateSeparator(SceneObject parent) =>
        Assetry.InstantiateSync<BarSeparatorView>(settings.manaSeparator, parent).Size(separatorWidth, height - 2 * inset);

    protected override Component Build() =>
        Layers(separatorRootUnder.Fill(inset), progressRect.Fill(), separatorRootOver.Fill(inset)).On(Well(height * .32f, .8f)).Height(height);
}
