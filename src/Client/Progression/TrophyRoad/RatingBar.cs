using System.Numerics;
using Engine;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.TrophyRoad;

/// <summary>
/// The track beside the road: a node for each league and step, filled up to the best and to the present rating,
/// with a pointer at the present one. Its heights count from its own place.
/// </summary>
sealed class RatingBar : Widget
{
    // The pointer stands on the other side than the numbers, so that it covers none of them.
    const float width = 22, labelX = -76, pointerX = 76;

    public readonly Stack pointer = Layers();
    readonly Image groove = Line(null), bestFiller = Line(Filling.Best), filler = Line(Filling.Gold);
    readonly Text pointerLabel = Label("", 34);
    readonly Stack marks = Layers();
    readonly List<(Text Label, Image Separator)> separatorViews = [];
    Entry[] entries = [];
    float top;

    /// <param name="anchors">In ascending rating; at least one.</param>
    /// <param name="end">Where the track ends. Ratings from the last anchor's on fill all of it.</param>
    public void Rebuild(IEnumerable<(int Rating, RectTransform Anchor)> anchors, RectTransform end, int rating, int bestRating)
    {
        entries = [.. anchors.Select(entry => new Entry(entry.Rating, GetLocalPosition(entry.Anchor).Y))];
        top = GetLocalPosition(end).Y;
        Stretch(groove, top);
        SetRectHeightByExp(bestFiller, bestRating);
        SetRectHeightByExp(filler, rating);
        RebuildSeparators(rating);
        pointerLabel.Value = GuiHelpers.ToNumberString(rating);
        pointer.Pin(.5f, .5f, pointerX, GetPointerHeight());
    }

    protected override Component Build()
    {
        pointer.With(pointerLabel).On(SidePlate(SideTone.Player, 18, 18)).Size(112, 64);
        return Layers(groove, bestFiller, filler, marks.Fill(), pointer).Size(0, 0);
    }

    void RebuildSeparators(int rating)
    {
        while (separatorViews.Count < entries.Length) AddSeparator();
        while (separatorViews.Count > entries.Length) RemoveSeparator();
        foreach (var (index, (label, separator)) in separatorViews.Index())
        {
            var entry = entries[index];
            bool isReached = entry.Rating <= rating;
            label.Named($"label_{entry.Rating}").Pin(.5f, .5f, labelX, entry.Height);
            label.Value = GuiHelpers.ToNumberString(entry.Rating);
            label.Color = isReached ? Colors.Cream : Colors.Quiet;
            separator.Named($"separator_{entry.Rating}").Pin(.5f, .5f, 0, entry.Height);
            separator.Sprite = TrackNode(isReached);
            separator.Object.Active = index > 0 && index < entries.Length - 1;
        }
    }

    void AddSeparator()
    {
        var label = Label("", 32);
        var separator = new Image { CatchesTaps = false }.Size(42, 42);
        marks.With(label, separator);
        separatorViews.Add((label, separator));
    }

    void RemoveSeparator()
    {
        separatorViews[^1].Label.Object.Destroy();
        separatorViews[^1].Separator.Object.Destroy();
        separatorViews.RemoveAt(separatorViews.Count - 1);
    }

    Vector2 GetLocalPosition(RectTransform anchor) => Rect.ToLocal(anchor.Position);

    float GetPointerHeight() => filler.Rect.AnchoredPosition.Y + filler.Rect.Wish(1) / 2;

    void SetRectHeightByExp(Image fill, int rating)
    {
        var (from, to) = FindRange(rating);
        float part = from.Rating == to.Rating ? 1 : (float)(rating - from.Rating) / (to.Rating - from.Rating);
        Stretch(fill, rating < entries[^1].Rating ? float.Lerp(from.Height, to.Height, part) : top);
    }

    /// <summary>The entries that the rating lies between; beyond an end of the road, that end twice.</summary>
    (Entry From, Entry To) FindRange(int rating) =>
        (entries.LastOrDefault(entry => entry.Rating <= rating, entries[0]),
            entries.FirstOrDefault(entry => entry.Rating > rating, entries[^1]));

    void Stretch(Image line, float end)
    {
        float start = entries[0].Height;
        line.Size(width, end - start).Pin(.5f, .5f, 0, (start + end) / 2);
    }

    static Image Line(Filling? filling) => new(Rail(filling)) { CatchesTaps = false };

    readonly record struct Entry(int Rating, float Height);
}
