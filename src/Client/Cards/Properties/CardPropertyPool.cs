/*
 * Hands out rows for a card's values: it takes a CardPropertyView under the given parent and runs
 * ApplyProperty as its setup, so the returned task covers the icon's loading as well.
 */
using Engine;
using Halden.App;
using Halden.Data.Cards;
using Halden.Ui.Pools;

namespace Halden.Cards.Properties;

public sealed class CardPropertyPool(Scope container) : AssetryBlueprintPool<CardPropertyView>(container), IDefaultBindGlobal
{
    protected override string Key => ProjectInstaller.GetSkinnedBlueprintPath("entity_property");

    public Task<CardPropertyView> Spawn(
        DefaultEntityProperty property, int level, CardPropertyShowTypeEnum showType, SceneObject parent, CancellationToken token) =>
        Spawn(parent, row => row.ApplyProperty(property, level, showType, token));
}
