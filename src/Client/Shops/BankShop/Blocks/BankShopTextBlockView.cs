/*
 * Shows one localized sentence in a bank shop group, with an optional font size and colour from
 * the group's model. ApplyBlockText resets the label, takes the model and then writes its
 * overrides. Localize reads the kept model, so the text can be written again without a new call.
 */
using Engine;
using Halden.Common;
using Halden.Shops.Offers;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.BankShop.Blocks;

/// <summary>A sentence about a group.</summary>
[Template("bank_shop_text")]
public sealed class BankShopTextBlockView() : BankShopElementView(height: 40)
{
    readonly Text textLabel = Sentence("", 30);
    TextStyle? defaultStyle;
    ShopOfferGroupTextBlockModel? currentModel;

    public override float HeightSizeOffset => currentModel?.VerticalSize ?? 0;

    public void ApplyBlockText(ShopOfferGroupTextBlockModel model)
    {
        ClearBlockText();
        currentModel = model;
        Localize();
        if (model.OverrideFontSize) textLabel.Style = textLabel.Style with { Size = model.FontSize };
        if (model.OverrideColor) textLabel.Color = Helper.ToColor(model.Color);
        CalculateLayoutInputVertical();
    }

    public void ClearBlockText()
    {
        currentModel = null;
        // Taken on the first call, before a model has changed the size, so each later call can
        // restore the initial style.
        defaultStyle ??= textLabel.Style;
        textLabel.Style = defaultStyle;
        textLabel.Value = "N/A";
        CalculateLayoutInputVertical();
    }

    protected override Component Build()
    {
        textLabel.Align = 0;
        return Layers(textLabel.Fill(new Edges(16, -12, 16, 0)));
    }

    protected override void Localize()
    {
        if (currentModel != null) textLabel.Value = localizationService.LocalizedOrKey(currentModel.Text);
    }
}
