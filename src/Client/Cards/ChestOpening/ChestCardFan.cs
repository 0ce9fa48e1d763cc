using System.Numerics;
using Engine;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.ChestOpening;

/// <summary>The cards above an open chest: a few fan out on rays of light, the first in front; many stand in rows.</summary>
public sealed class ChestCardFan : Widget
{
    const float rowsWidth = 1000, rowsHeight = 800, rowsMiddle = 310, widest = 200;
    /// <summary>The room of a card in a row, in its own widths; its amount stands below it.</summary>
    static readonly Vector2 room = new(1.2f, 1.62f);
    /// <summary>Where the light comes from.</summary>
    static readonly Vector2 chest = new(0, -200);
    /// <summary>No card covers the mark in another's lower left corner, which says that it can be upgraded.</summary>
    static readonly Place[] fan =
    [
        new(new(0, 350), 340, 0),
        new(new(-352, 480), 230, 13), new(new(352, 480), 230, -13),
        new(new(-390, 160), 176, 24), new(new(390, 160), 176, -24),
        new(new(-430, -80), 140, 30), new(new(430, -80), 140, -30),
    ];

    readonly Stack trails = Layers(), cards = Layers();
    readonly List<Stack> holders = [];

    public void Clear()
    {
        trails.Object.DestroyChildren();
        cards.Object.DestroyChildren();
        holders.Clear();
    }

    /// <summary>A place for one more card's tile; the cards that are there already make room.</summary>
    public SceneObject AddPlace()
    {
        var added = Layers().Size(OpenChestCardRewardView.Width, 1.2f * OpenChestCardRewardView.Width);
        cards.With(added);
        added.Object.Index = 0;
        holders.Add(added);

        trails.Object.DestroyChildren();
        foreach (var (index, holder) in holders.Index())
        {
            var place = GetPlace(index, holders.Count);
            holder.Pin(.5f, .5f, place.Middle.X, place.Middle.Y);
            holder.Rect.Rotation = place.Turn;
            holder.Rect.Scale = new(place.Width / OpenChestCardRewardView.Width);
            if (holders.Count <= fan.Length) AddTrail(place);
        }
        return added.Object;
    }

    protected override Component Build() => Layers(trails.Fill(), cards.Fill());

    void AddTrail(Place place)
    {
        var way = chest - place.Middle;
        var middle = place.Middle + way / 2;
        var trail = new Image(LightBeam.Trail) { CatchesTaps = false }.Size(.68f * place.Width, way.Length());
        trail.Rect.Rotation = float.RadiansToDegrees(MathF.Atan2(way.X, -way.Y));
        trails.With(trail.Pin(.5f, .5f, middle.X, middle.Y));
    }

    static Place GetPlace(int index, int count)
    {
        if (count <= fan.Length) return fan[index];
        int rows = (int)MathF.Round(MathF.Sqrt(count / 1.7f)), columns = (count + rows - 1) / rows;
        float width = Math.Min(widest, Math.Min(rowsWidth / columns / room.X, rowsHeight / rows / room.Y));
        int row = index / columns, inRow = Math.Min(columns, count - row * columns);
        var steps = new Vector2(index % columns - (inRow - 1) / 2f, (rows - 1) / 2f - row);
        return new(steps * room * width + new Vector2(0, rowsMiddle), width, 0);
    }

    readonly record struct Place(Vector2 Middle, float Width, float Turn);
}
