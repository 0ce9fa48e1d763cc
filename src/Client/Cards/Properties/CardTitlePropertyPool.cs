/*
 * Pools the title rows of a card and fills each one with its title before handing it out.
 */
using Engine;
using Halden.App;
using Halden.Data.Cards;
using Halden.Ui.Pools;

namespace Halden.Cards.Properties;

public sealed class CardTitlePropertyPool(Scope container) : AssetryBlueprintPool<CardTitlePropertyView>(container), IDefaultBindGlobal
{
    protected override string Key => ProjectInstaller.GetSkinnedBlueprintPath("entity_title_property");

    public Task<CardTitlePropertyView> Spawn(TitleEntityProperty prop, SceneObject parent, CancellationToken token)
    {
        // Checked before a row is taken, so a cancelled call leaves none under the parent.
        if (token.IsCancellationRequested) return Task.FromCanceled<CardTitlePropertyView>(token);
        var row = Spawn(parent);
        row.ApplyProperty(prop.Title);
        return Task.FromResult(row);
    }
}
