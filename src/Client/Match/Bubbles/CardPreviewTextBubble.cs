/*
 * Follows a dragged scene object with the name and level of its card. Attach stores that object
 * and the callback that tests the cell, and writes the text once; after that UpdateView changes
 * only colour and visibility. The bubble is valid as long as the object exists.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>Names the card that is dragged over the field, in one colour where it may stand and in another where not.</summary>
public sealed class CardPreviewTextBubble() : BaseBubble(new(0, 130))
{
    const int margin = 12;
    static readonly SKColor validColor = Colors.Cream, invalidColor = Colors.Of("#FF7383");

    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;

    readonly Text label = Outlined("", 34);
    SceneObject parentTransform = null!;
    Func<bool> isValidCell = null!;

    public override bool IsValid => parentTransform.Exists();
    public override bool NeedRecalculatePosition => true;

    public void Attach(ICard card, SceneObject parent, Func<bool> isValidCell)
    {
        parentTransform = parent;
        this.isValidCell = isValidCell;
        // The size goes into a markup tag, so it needs a point in every culture: 34 * .75 gives
        // "25.5", where some cultures would write "25,5".
        string size = (label.Style.Size * .75f).ToString(CultureInfo.InvariantCulture);
        string level = Helper.FormatCardLevel(localizationService, userCardsController.GetCardLevel(card.Id));
        label.Value = $"{Helper.FormatCardTitle(localizationService, card)}\n<size={size}>{level}</size>";
        UpdateView();
    }

    /// <summary>Over the outermost columns the name moves inwards, or the window's edge would cut it off.</summary>
    public override void RecalculatePosition()
    {
        base.RecalculatePosition();
        // Half of the space that the label leaves free, less the margin: a parent 1000 wide and a
        // label of 300 give 350 - 12 = 338 to either side. A label wider than its parent would
        // make this negative, and Math.Clamp throws when its minimum exceeds its maximum, hence
        // the 0.
        float limit = Math.Max(0, (Object.Parent!.Rect.Size.X - label.Measure(0)) / 2 - margin);
        Rect.AnchoredPosition = Rect.AnchoredPosition with { X = Math.Clamp(Rect.AnchoredPosition.X, -limit, limit) };
    }

    public override void UpdateView()
    {
        label.Object.Active = parentTransform.IsLive;
        // The callback is asked only while the dragged object is live.
        if (label.Object.Active) label.Color = isValidCell() ? validColor : invalidColor;
    }

    protected override Component Build() => Layers(label.Pin(.5f, .5f));
    protected override Vector3 GetPosition() => parentTransform.Exists() ? parentTransform.Pose.Position : new(9999);
}
