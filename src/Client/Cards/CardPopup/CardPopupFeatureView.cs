using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.CardPopup;

/// <summary>Something special about a card. A click asks for its explanation.</summary>
public sealed class CardPopupFeatureView : Widget
{
    readonly Image icon = new Image { CatchesTaps = false }.Size(44, 44);
    readonly Text label = Label(Tone.Slate, "", 30);
    readonly KitButton button = new(Tone.Slate);
    string tooltipText = "", tooltipTitle = "";

    /// <summary>With its own rectangle, the text, the title and the icon.</summary>
    public event Action<RectTransform, string, string, Sprite?>? onShowTooltip;

    /// <param name="tooltipSprite">The key of the icon.</param>
    public void SetText(string text, string tooltipText, string tooltipTitle, string tooltipSprite)
    {
        label.Value = text;
        this.tooltipText = tooltipText;
        this.tooltipTitle = tooltipTitle;
        icon.Sprite = tooltipSprite == "" ? null : Assetry.LoadSprite(tooltipSprite);
        icon.Object.Active = icon.Sprite != null;
    }

    protected override Component Build()
    {
        button.Show(icon, label);
        return button.Height(72);
    }

    protected override void Created() => button.Clicked += () => onShowTooltip?.Invoke(Rect, tooltipText, tooltipTitle, icon.Sprite);
}
