/*
 * Draws a heading row whose text is looked up by key at the moment ApplyProperty is called; a
 * later change of language needs another call.
 */
using Engine;
using Halden.Services.Localization;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Properties;

/// <summary>Says whose values follow.</summary>
[Template("entity_title_property")]
public sealed class CardTitlePropertyView : Widget
{
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Text label = Label("", 32);

    public void ApplyProperty(string text) => label.Value = localizationService.LocalizedOrKey(text);

    protected override Component Build() => Header(label).Pad(16, 0, 0, 0);
}
