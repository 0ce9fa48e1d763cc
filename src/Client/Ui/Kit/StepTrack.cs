using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>A line with nodes: league, trophy road, loading.</summary>
public sealed class StepTrack : Widget
{
    readonly Image best = Line(Filling.Best), gain = Line(Filling.Ready), reached = Line(Filling.Gold);
    readonly Stack nodes = Layers();

    /// <summary>How far it is reached, from 0 to 1.</summary>
    public float Value
    {
        get;
        set
        {
            field = value;
            Stretch(reached, value);
        }
    }

    /// <summary>How far it was reached once.</summary>
    public float Best
    {
        get;
        set
        {
            field = value;
            Stretch(best, value);
        }
    }

    /// <summary>Up to where a fresh gain leads; the line shines green from the value on.</summary>
    public float Gain
    {
        get;
        set
        {
            field = value;
            Stretch(gain, value);
        }
    }

    /// <summary>A node for each step.</summary>
    public StepTrack Steps(int count)
    {
        foreach (var node in nodes.Object.Children.ToArray()) node.Destroy();
        float reached = Math.Max(Value, Gain) * count;
        for (int step = 0; step <= count; step++) nodes.With(Step(step <= reached).Pin((float)step / count, .5f));
        return this;
    }

    /// <summary>A node that shows a prize. It is laid over that of a step.</summary>
    public static Image Prize(Image picture) => Node(70, Filling.Ready.Top, Tone.Lime.Bottom).With(picture.Size(44, 44).Pin(.5f, .5f));

    protected override Component Build()
    {
        var groove = new FillFace(Colors.Outline, Colors.Outline, 7, Outline: 4, Gloss: 0);
        return Layers(best, gain, reached, nodes.Fill()).On(groove).Height(22);
    }

    static Image Line(Filling filling)
    {
        var line = new Image(new FillFace(filling.Top, filling.Bottom, 7)) { CatchesTaps = false }.Fill();
        line.Object.Active = false;
        return line;
    }

    static Image Step(bool isReached) => new Image(TrackNode(isReached)) { CatchesTaps = false }.Size(34, 34);

    static void Stretch(Image line, float end)
    {
        line.Object.Active = end > 0;
        line.Rect.AnchorMax = new(Math.Min(1, end), 1);
    }
}
