/*
 * Shows a card's rarity, role and target as three chips that can be clicked. Build lays out the
 * parts held in the fields, Created ties their clicks to the event, and ApplyCard fills them from
 * a card. ApplyCard can run again for another card, but needs the injected localization service,
 * and has to have run before a chip is clicked, as the handlers read the card it stores.
 */
using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Data;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.CardPopup;

/// <summary>A card's rarity, its role and what it acts on. A click on one asks for its explanation.</summary>
public sealed class CardChips : Widget
{
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Text rarityLabel = Small("", Colors.Cream, 30), roleLabel = Small("", Colors.Cream, 30), typeLabel = Small("", Colors.Cream, 30);
    readonly Stack rarityImage = Row(2);
    readonly Image roleIcon = Icon("info", 38, 0);
    readonly DefaultButton rarityButton = new(), roleButton = new(), typeButton = new();
    ICard card = null!;

    /// <summary>With the chip and the key of its explanation.</summary>
    public event Action<RectTransform, string>? onShowTooltip;

    public void ApplyCard(ICard card)
    {
        this.card = card;
        var block = card.PropertyBlock;
        var rarity = Rarity.Of(card.Rarity);
        rarityLabel.Value = localizationService.LocalizedOrKey($"rarity_{card.Rarity.ToDataName()}");
        rarityLabel.Color = rarity.Text;
        // The pips of the last card have to go first, or a second call would add to them.
        rarityImage.Object.DestroyChildren();
        for (int pip = 0; pip < rarity.Pips; pip++) rarityImage.With(Node(18, rarity.Text, rarity.Text, light: 0));

        roleButton.Object.Active = block.role != "";
        roleLabel.Value = localizationService.LocalizedOrKey($"role_{block.role}");
        // Without a role there is no icon to look for; LoadSprite would log an error and give a
        // question mark for the bare key.
        if (block.role != "") roleIcon.Sprite = Assetry.LoadSprite($"icons/role_{block.role}");

        typeButton.Object.Active = block.type != PropertyTargetEnum.None;
        typeLabel.Value = localizationService.Localize(VerbOf(block), Helper.GetDisplayEntityPropertyType(localizationService, block.type));
    }

    protected override Component Build() =>
        Column(12,
            Line(rarityButton, rarityImage, rarityLabel),
            Line(roleButton, roleIcon, roleLabel),
            Line(typeButton, Icon("target", 38, 0), typeLabel))
        .Align(0, 1);

    protected override void Created()
    {
        // The handlers read the card at the time of the click, so they are tied once and still
        // follow a later ApplyCard.
        rarityButton.Clicked += () => onShowTooltip?.Invoke(rarityButton.Rect, $"tooltip_rarity_{card.Rarity.ToDataName()}");
        roleButton.Clicked += () => onShowTooltip?.Invoke(roleButton.Rect, $"tooltip_{card.PropertyBlock.role}");
        // The key holds the enum member's own name, so renaming a member changes the key that is
        // asked for.
        typeButton.Clicked += () => onShowTooltip?.Invoke(typeButton.Rect, $"tooltip_{card.PropertyBlock.type}");
    }

    static Stack Line(Button button, Component sign, Text label)
    {
        // Sign and label lie inside the button, so making it inactive hides them too.
        button.Object.Add(new Stack(false) { Spacing = 12 }).With(sign, label).Pad(16, 0, 22, 0).On(Strip(.55f, 14));
        return Row(0, button, Space()).Height(56);
    }

    /// <summary>The data names only whom a card acts on. What it does to them follows from its role and its values.</summary>
    static string VerbOf(EntityPropertyBlock block)
    {
        // The role goes first: an economy card with a prop_damage property still helps. For other
        // roles that property decides between hits and stops, and a card with no properties stops.
        if (block.role is "support" or "economy") return "card_target_helps";
        bool dealsDamage = block.properties.OfType<DefaultEntityProperty>().Any(property => property.Title == "prop_damage");
        return dealsDamage ? "card_target_hits" : "card_target_stops";
    }
}
