using Quillfen.Stratum.Data;

namespace Halden.Shops.Offers;

/// <summary>What stands above the offers of a group.</summary>
/// <param name="color">As in HTML; what can't be read leaves the template's colour.</param>
public abstract class ShopOfferGroupBlockModel(string color)
{
    /// <summary>A template of its own. The layout names none so far.</summary>
    public string? BlueprintId { private get; init; }

    protected Rgba? OwnColor { get; } = Rgba.TryParse(color, out var parsed) ? parsed : null;

    public string GetBlueprintAssetryKey(string defaultRef) => string.IsNullOrWhiteSpace(BlueprintId) ? defaultRef : BlueprintId;
}

public sealed class ShopOfferGroupHeaderModel(
    string name, string tooltipText, float verticalSize, float fontSize, string fontColor, string ribbon)
    : ShopOfferGroupBlockModel(fontColor)
{
    public string Name { get; } = name;
    public string TooltipText { get; } = tooltipText;
    /// <summary>Added to the template's height.</summary>
    public float VerticalSize { get; } = verticalSize;
    public float FontSize { get; } = fontSize;
    public bool OverrideFontSize => FontSize > 0;
    public Rgba FontColor => OwnColor ?? default;
    public bool OverrideFontColor => OwnColor != null;
    public string Ribbon { get; } = ribbon;
}

public sealed class ShopOfferGroupTextBlockModel(string text, float verticalSize, float fontSize, string color)
    : ShopOfferGroupBlockModel(color)
{
    public string Text { get; } = text;
    /// <summary>Added to the template's height.</summary>
    public float VerticalSize { get; } = verticalSize;
    public float FontSize { get; } = fontSize;
    public bool OverrideFontSize => FontSize > 0;
    public Rgba Color => OwnColor ?? default;
    public bool OverrideColor => OwnColor != null;
}

public sealed class ShopOfferGroupTimerModel(string description, string color) : ShopOfferGroupBlockModel(color)
{
    public string Description { get; } = description;
    public Rgba Color => OwnColor ?? default;
    public bool OverrideColor => OwnColor != null;
    /// <summary>On the clock of real time since the start.</summary>
    public float EndRealTime { get; set; }
}
