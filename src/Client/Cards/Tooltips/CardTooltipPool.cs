/*
 * Lends out card tooltips: Spawn takes one made from the blueprint in the settings, fills it and
 * applies the card, and Despawn gives it back to the pool. Disposing the pool clears it.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Data.Cards;
using Halden.Ui;
using Halden.Ui.Pools;
using Halden.Ui.Tooltips;

namespace Halden.Cards.Tooltips;

/// <summary>The card tooltips of one battle.</summary>
public sealed class CardTooltipPool(Scope container, GuiController guiController, GameSettings settings)
    : BaseBlueprintPool<CardTooltip>(container), IDisposable
{
    protected override SceneObject? Parent => guiController.GetRoot(UILayerEnum.Tooltips)?.Object;

    public CardTooltip Spawn(RectTransform anchor, ICard card, Vector2? direction = null)
    {
        var tooltip = Spawn(settings.cardTooltipBlueprint).Fill();
        tooltip.ApplyCard(anchor, card, direction);
        return tooltip;
    }

    /// <summary>
    /// The cast throws for a tooltip of another kind, so give back only card tooltips.
    /// </summary>
    public void Despawn(BaseTooltip instance) => base.Despawn((CardTooltip)instance);

    public void Dispose() => Clear();
}
