/*
 * Supplies tooltips from a pool, each stretched over the tooltip layer and then given its content.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Ui.Pools;

namespace Halden.Ui.Tooltips;

public sealed class DefaultTooltipPool(Scope container, GuiController guiController, GameSettings settings)
    : BaseBlueprintPool<DefaultTooltip>(container), IDefaultBindGlobal
{
    protected override SceneObject? Parent => guiController.GetRoot(UILayerEnum.Tooltips)?.Object;

    public DefaultTooltip Spawn(RectTransform anchor, string message, Vector2? direction = null, string title = "", Sprite? sprite = null)
    {
        var tooltip = Spawn(settings.defaultTooltipBlueprint);
        // Placement works in the tooltip's own coordinates around its middle, so it has to fill
        // the layer before ApplyMessage.
        tooltip.Fill();
        tooltip.ApplyMessage(anchor, message, direction, title, sprite);
        return tooltip;
    }

    /// <summary>
    /// Takes the base type to fit the OnClose event; another kind of tooltip fails at the cast.
    /// </summary>
    public void Despawn(BaseTooltip instance) => base.Despawn((DefaultTooltip)instance);
}
