/*
 * Pools player rows made from the template that the settings name.
 */
using Engine;
using Halden.App;
using Halden.Ui.Views;

namespace Halden.Ui.Pools;

/// <summary>The rows of rankings and of guilds.</summary>
public sealed class PlayerListItemViewPool(Scope container, GameSettings settings) : AssetryBlueprintPool<PlayerListItemView>(container), IDefaultBindGlobal
{
    protected override string Key => settings.playerListViewItemRef;

    public override void Despawn(PlayerListItemView instance)
    {
        // Reset before the row is stacked, so that the next list gets it without the old one's
        // subscriptions.
        instance.ResetSubscriptions();
        base.Despawn(instance);
    }
}
