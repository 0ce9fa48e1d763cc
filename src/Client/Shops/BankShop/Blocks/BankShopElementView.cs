using Engine;
using Halden.Services.Localization;

namespace Halden.Shops.BankShop.Blocks;

/// <summary>A block of the shop's list: as wide as it may be, and as high as its template and its model say.</summary>
public abstract class BankShopElementView(float height = 128) : Widget
{
    [ZInject] protected readonly LocalizationService localizationService = null!;

    public abstract float HeightSizeOffset { get; }

    public void CalculateLayoutInputHorizontal() => Rect.Flexible = new(1, 0);
    public void CalculateLayoutInputVertical() => this.Height(height + HeightSizeOffset);

    /// <summary>Writes its texts again: the shop's page outlives a change of language.</summary>
    protected abstract void Localize();

    protected override void Enabled()
    {
        CalculateLayoutInputHorizontal();
        CalculateLayoutInputVertical();
        localizationService.Changed += Localize;
    }

    protected override void Disabled() => localizationService.Changed -= Localize;
}
