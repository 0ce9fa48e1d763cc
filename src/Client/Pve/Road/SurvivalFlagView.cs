using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Road;

/// <summary>
/// Lies over a point of the road and takes its taps. A pennant shows the stars that the player has won there.
/// </summary>
/// <param name="isLeft">The point lies left of the road's middle. The pennant stands on the outer side, clear of the path.</param>
public sealed class SurvivalFlagView(bool isLeft) : Widget
{
    const float size = 400;

    readonly Button button = new();
    readonly Image container = new(new PennantFace()) { CatchesTaps = false };
    readonly Stack[] stars = [.. Enumerable.Range(1, 3).Select(Stars)];

    PveRegionModel? currentModel;

    /// <summary>Raised with null when the road has more points than there are regions.</summary>
    public event Action<PveRegionModel?>? onClick;

    public void ApplyLevel(PveRegionModel level)
    {
        currentModel = level;
        container.Object.Active = level.Stars > 0;
        SetStars(level.Stars);
    }

    public void SetStars(int amount)
    {
        for (int i = 0; i < stars.Length; i++) stars[i].Object.Active = i == amount - 1;
    }

    public void ClearLevel()
    {
        currentModel = null;
        container.Object.Active = false;
    }

    public void OnSelfClick() => onClick?.Invoke(currentModel);

    protected override void Enabled() => button.Clicked += OnSelfClick;
    protected override void Disabled() => button.Clicked -= OnSelfClick;

    protected override Component Build()
    {
        button.Object.Add(new ProxyScrollForButton());
        container.With(stars).Size(220, 170).Pin(.5f, .5f, isLeft ? -60 : 170, 215);
        return Layers(button.On(null).With(container).Fill()).Size(size, size);
    }

    static Stack Stars(int won)
    {
        Image Star(int place) => place < won ? Icon("level_star", 52) : Icon("level_star", 52, 0, Colors.Outline.Fade(.45f));
        return Row(2, Star(0), Star(1), Star(2)).Pin(0, 1, 100, -48);
    }
}
