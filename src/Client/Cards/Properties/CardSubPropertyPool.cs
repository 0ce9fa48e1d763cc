/*
 * Pools the rows for sub-properties, which are CardPropertyView objects under a blueprint name of
 * their own.
 */
using Engine;
using Halden.App;
using Halden.Ui.Pools;

namespace Halden.Cards.Properties;

public sealed class CardSubPropertyPool(Scope container) : AssetryBlueprintPool<CardPropertyView>(container), IDefaultBindGlobal
{
    protected override string Key => ProjectInstaller.GetSkinnedBlueprintPath("entity_sub_property");
}
