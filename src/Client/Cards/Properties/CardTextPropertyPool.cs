/*
 * Pools the text paragraphs of a card and fills each one with its text before handing it out.
 */
using Engine;
using Halden.App;
using Halden.Data.Cards;
using Halden.Ui.Pools;

namespace Halden.Cards.Properties;

public sealed class CardTextPropertyPool(Scope container) : AssetryBlueprintPool<CardTextPropertyView>(container), IDefaultBindGlobal
{
    protected override string Key => ProjectInstaller.GetSkinnedBlueprintPath("entity_text_property");

    public Task<CardTextPropertyView> Spawn(TextEntityProperty prop, SceneObject parent, CancellationToken token)
    {
        // Checked before a row is taken, so a cancelled call leaves none under the parent.
        if (token.IsCancellationRequested) return Task.FromCanceled<CardTextPropertyView>(token);
        var row = Spawn(parent);
        row.ApplyProperty(prop.Text);
        return Task.FromResult(row);
    }
}
