using Engine;
using Halden.Services.Localization;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Properties;

/// <summary>A paragraph among the values of a card.</summary>
[Template("entity_text_property")]
public sealed class CardTextPropertyView : Widget
{
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Text label = Sentence("", 28);

    public void ApplyProperty(string text) => label.Value = localizationService.LocalizedOrKey(text);

    /// <summary>At the width that the row has in its column.</summary>
    public float GetPreferredHeight()
    {
        Rect.LayoutNow();
        return label.Measure(1);
    }

    protected override Component Build() => label;
}
