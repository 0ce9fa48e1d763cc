using Engine;
using Halden.Ui.Pools;

namespace Halden.Cards.Properties;

public sealed class CardSubPropertyPool(Scope container) : AssetryBlueprintPool<CardPropertyView>(container), IDefaultBindGlobal
{
    protected override string Key => "entity_sub_property";
}
