/*
 * Fills the card's face from an ICard and keeps its level text in step with the language.
 * ApplyCard sets the data and reveals the container, and ClearCard empties and hides it. Level
 * changes go through SetLevel to ShowLevel, which the localization event also calls while the view
 * is enabled.
 */
using Engine;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Services.Localization;
using Halden.Ui.Kit;

namespace Halden.Ui.Views;

/// <summary>The face of one of the game's cards. Its object is named after what it shows.</summary>
[Template("card")]
public class BaseCardView(float width) : Card(width)
{
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    /// <summary>
    /// Kept so that the text can be written again when the language changes, without asking for the
    /// card's level.
    /// </summary>
    int level;

    public BaseCardView() : this(208) { }

    /// <summary>The card that is shown, if any.</summary>
    public ICard? Card { get; private set; }
    public float Opacity { get; private set; } = 1;

    /// <summary>At the player's own level.</summary>
    public Task ApplyCard(ICard card, CancellationToken token) => ApplyCard(card, userCardsController.GetCardLevel(card.Id), token);

    public virtual Task ApplyCard(ICard card, int level, CancellationToken token)
    {
        // Leaves the former card untouched, since nothing has been assigned yet.
        if (token.IsCancellationRequested) return Task.FromCanceled(token);
        Object.Name = $"card_{card}";
        Card = card;
        Rarity = Rarity.Of(card.Rarity);
        Picture = card.GetIconSync();
        IsSpell = card is SpellModel;
        manaLabel.Value = $"{card.RequiredMana}";
        SetLevel(level);
        // Undoes the hiding by ClearCard, so one view can be emptied and filled again.
        cardContainer.Object.Active = true;
        return Task.CompletedTask;
    }

    public void ClearCard()
    {
        Object.Name = "card_none";
        Card = null;
        Picture = null;
        manaLabel.Value = "0";
        cardContainer.Object.Active = false;
    }

    public void SetLevel(int level)
    {
        this.level = level;
        ShowLevel();
    }

    public void SetLevelColor(SkiaSharp.SKColor color) => levelLabel.Color = color;

    public void SetOpacity(float opacity)
    {
        Opacity = opacity;
        // The mana label is not among these parts and keeps its own alpha.
        foreach (var part in (Graphic[])[levelLabel, artImage, frameImage, levelBg]) part.Alpha = opacity;
    }

    public BaseCardView HideLevel(bool hide)
    {
        HasLevel = !hide;
        return this;
    }

    public BaseCardView HideBackground(bool hide) => Show(backgroundContainer, !hide);
    public BaseCardView ToggleMana(bool show) => Show(manaContainer, show);

    protected override void Enabled()
    {
        localizationService.Changed += ShowLevel;
        // The language may have changed while the view was disabled and not subscribed. Without a
        // card there is no level to write.
        if (Card != null) ShowLevel();
    }

    protected override void Disabled() => localizationService.Changed -= ShowLevel;

    void ShowLevel() => levelLabel.Value = HasShortLevel ? $"{level}" : Helper.FormatCardLevel(localizationService, level);

    BaseCardView Show(Component part, bool isShown)
    {
        part.Object.Active = isShown;
        return this;
    }
}
