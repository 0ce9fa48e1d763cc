using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Goals;

/// <summary>One of a region's three goals: what is asked, how far the player has come, and the star that it is worth.</summary>
public sealed class GoalRow(string icon, string description, float height = 96) : Widget
{
    public readonly Text DescLabel = Sentence(description, height * .34f), ValueLabel = Label("", height * .38f);
    /// <summary>Hidden until the goal is reached.</summary>
    public readonly Image Checkmark = Icon("check", height * .36f, 3, Colors.Growth);
    public readonly Image Star = Icon("level_star", height * .68f, 4);

    public void SetDone(bool isDone = true)
    {
        Checkmark.Object.Active = isDone;
        Star.Object.Active = isDone;
    }

    protected override Component Build()
    {
        SetDone(false);
        DescLabel.Align = 0;
        float starSize = height * .68f;
        var sign = Icon(icon, height * .6f).With(Checkmark.Pin(1, 0, -4, 8));
        var prize = Layers(Icon("level_star", starSize, 0, Colors.Outline.Fade(.55f)).Pin(.5f, .5f), Star.Pin(.5f, .5f))
            .Size(starSize, starSize);
        return Row(28, sign, DescLabel.Grow(), ValueLabel, prize).Pad(22, 0, 20, 0).On(RowPlate()).Height(height);
    }
}
