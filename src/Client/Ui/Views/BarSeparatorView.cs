/*
 * Colours a separator by comparing its own number with the current mana, again at each UpdateView.
 */
using Engine;
using Halden.Ui.Kit;
using SkiaSharp;

namespace Halden.Ui.Views;

/// <summary>A mark between two parts of a bar; it says whether the value has passed it.</summary>
[Template("mana_separator")]
public class BarSeparatorView : Widget
{
    static readonly SKColor emptyColor = Colors.Line, fullColor = Colors.Outline, lastColor = Colors.Cream;
    protected readonly Image image = new(new ShadeFace(SKColors.White, SKColors.White)) { CatchesTaps = false };

    public int Number { get; private set; }

    public void SetNumber(int number, int currentMana)
    {
        Object.Name = $"separator_{number}";
        Number = number;
        UpdateView(currentMana);
    }

    /// <summary>
    /// With 5 mana, separator 4 is full, 5 has the colour of the last one reached and 6 is empty.
    /// SetNumber stores Number first because this reads it.
    /// </summary>
    public virtual void UpdateView(int currentMana) => image.Color = Number < currentMana ? fullColor : Number > currentMana ? emptyColor : lastColor;

    protected override Component Build() => image;
}
