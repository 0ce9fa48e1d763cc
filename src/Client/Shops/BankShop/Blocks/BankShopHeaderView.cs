/*
 * Shows a group's title over a line, with size, colour and ribbon that the model may override.
 * ApplyHeader first returns to the defaults through ClearHeader, then writes the text, the
 * overrides and the height.
 */
using Engine;
using Halden.Common;
using Halden.Shops.Offers;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.BankShop.Blocks;

/// <summary>The name of a group, and a line behind it.</summary>
[Template("bank_shop_header")]
public sealed class BankShopHeaderView() : BankShopElementView(height: 56)
{
    readonly Text titleLabel = Heading();
    readonly Image ribbon = new Image(new LineFace(NodeAtRight: false)).Height(18).Grow();
    readonly Stack row = Row(34);
    TextStyle? defaultStyle;
    ShopOfferGroupHeaderModel? currentModel;

    public override float HeightSizeOffset => currentModel?.VerticalSize ?? 0;

    /// <summary>The group's timer stands here, at the end of the line.</summary>
    public SceneObject TimerRoot => row.Object;

    public void ApplyHeader(ShopOfferGroupHeaderModel model)
    {
        // Goes first so that a font size from an earlier model doesn't carry over to one without
        // an override.
        ClearHeader();
        currentModel = model;
        Localize();
        if (model.OverrideFontSize) titleLabel.Style = titleLabel.Style with { Size = model.FontSize };
        if (model.OverrideFontColor) titleLabel.Color = Helper.ToColor(model.FontColor);
        // The height is 56 plus the model's VerticalSize: 20 gives 76.
        CalculateLayoutInputVertical();
        // Not awaited: the header is usable with its present line until the sprite arrives, and
        // the load is tied to the object's life.
        if (!string.IsNullOrWhiteSpace(model.Ribbon)) OverrideRibbon(model.Ribbon, Object.Life).Forget();
    }

    public void ClearHeader()
    {
        currentModel = null;
        titleLabel.Style = TryLoadDefaultParameters();
        titleLabel.Value = "N/A";
        CalculateLayoutInputVertical();
    }

    public async Task OverrideRibbon(string path, CancellationToken token) => ribbon.Sprite = await Assetry.LoadAssetAsync<Sprite>(path, token);

    protected override Component Build() => row.With(titleLabel, ribbon).Pad(16, 0, 16, 0);

    protected override void Localize()
    {
        if (currentModel != null) titleLabel.Value = localizationService.LocalizedOrKey(currentModel.Name);
    }

    /// <summary>
    /// The first call stores the style, so it has to come before any override; ApplyHeader ensures
    /// this by clearing first.
    /// </summary>
    TextStyle TryLoadDefaultParameters() => defaultStyle ??= titleLabel.Style;
}
