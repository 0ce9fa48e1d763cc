/*
 * Draws the form for a guild's name and required rating and reports a confirmed entry through
 * onGuildCreate. ClearGuild and ApplyGuild both go through Apply, which sets price, name and
 * rating and picks one of two confirm buttons. It sends nothing itself: a presenter listens. The
 * popup for editing inherits it and changes captions and buttons through the virtual members.
 */
using Engine;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Components;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.CreateGuildPopup;

/// <summary>The form for a guild's name and the rating that it asks of new members.</summary>
[Template("create_guild_popup")]
public class CreateGuildPopupView : Popup
{
    const int ratingStep = 500;

    [ZInject] protected readonly LocalizationService localizationService = null!;
    [ZInject] protected readonly UserController userController = null!;
    [ZInject] protected readonly UserInventoryController userInventoryController = null!;

    protected readonly TextBox nameInput = new(height: 96);
    protected readonly Stepper ratingStepper = new("minus", "plus", "trophy");
    protected readonly KitButton closeButton = Close();
    protected readonly PriceButtonWidget createButton = new(Tone.Yellow, size: 44);
    protected readonly KitButton createFreeButton = new(Tone.Yellow, "");
    Grayscaler createButtonGrayscaler = null!;
    /// <summary>
    /// Enabled sets maxRating, and ClearGuild starts the stepper from it, so it has to run first.
    /// </summary>
    int currentRating, maxRating;
    PriceModel currentPrice = PriceModel.Empty;

    public event Action<string, int, PriceModel>? onGuildCreate;

    public override Button? EscapeButton => closeButton;
    /// <summary>
    /// Follows the price, because just one of the two confirm buttons is active at a time.
    /// </summary>
    public override Button? EnterButton => currentPrice.IsFree ? createFreeButton : createButton.Button;

    protected virtual string TitleKey => "guild_create_title";
    protected virtual string ActionKey => "guild_btn_create";

    /// <summary>
    /// Spaces at the ends do not count towards the shortest length.
    /// </summary>
    bool HasName => nameInput.Field.Value.Trim().Length >= GuildModel.ShortestName;

    public void ClearGuild(ItemData[] price)
    {
        Apply("", maxRating, price);
        nameInput.Field.Activate();
    }

    /// <summary>
    /// The rating is taken as it is, so it may lie above maxRating or between two steps.
    /// </summary>
    public void ApplyGuild(GuildModel guild, ItemData[] price) => Apply(guild.Name, guild.AvgRating, price);

    /// <summary>The row of buttons at the bottom.</summary>
    protected virtual Component Actions(Stack confirm) => Row(0, confirm.Size(560, 124));

    protected override Component Content()
    {
        nameInput.Field.MaxLength = GuildModel.LongestName;
        // The two buttons lie on top of each other. Apply activates the one that suits the price.
        var confirm = Layers(createFreeButton.Fill(), createButton.Fill());
        createButtonGrayscaler = createButton.Object.Add(new Grayscaler());
        var title = TitleBar(Heading(TitleKey));
        var name = Column(12, Header(Label("guild_name", 36)), nameInput);
        var rating = Column(12, Header(Label("guild_rating_needed", 36)), ratingStepper);
        return Column(40, title, name, rating, Actions(confirm), closeButton);
    }

    protected override void Created()
    {
        closeButton.Object.Add(new CloseViewButton());
        nameInput.Field.Changed += ShowCreateButton;
        nameInput.Field.Submitted += Create;
        ratingStepper.Stepped += Step;
        createFreeButton.Clicked += Create;
        createButton.onClick += (_, _) => Create();
        // The look is worked out again each time the button has applied a price.
        createButton.onApplied += (_, _) => ShowCreateButton();
    }

    protected override void Enabled()
    {
        base.Enabled();
        // Integer division rounds down to a whole step: a rating of 1730 gives 3 * 500 = 1500, and
        // 499 gives 0.
        maxRating = userController.Rating / ratingStep * ratingStep;
        nameInput.Field.Placeholder = localizationService.LocalizedOrKey("guild_name_placeholder");
        createFreeButton.Text = localizationService.LocalizedOrKey(ActionKey);
    }

    void Apply(string name, int rating, ItemData[] price)
    {
        // Set before the rest, since ShowCreateButton at the end reads it to decide on the grey.
        currentPrice = new(price, isPurchased: false);
        createButton.SetPrice(currentPrice);
        createButton.Object.Active = !currentPrice.IsFree;
        createFreeButton.Object.Active = currentPrice.IsFree;
        nameInput.Field.Value = name;
        SetRating(rating);
        ShowCreateButton();
    }

    /// <summary>
    /// Stays between 0 and the maximum without snapping to steps: 700 goes down to 200 and then to
    /// 0. With a maximum of 1500, a step up from 1700 gives min(1500, 2200) = 1500.
    /// </summary>
    void Step(int direction) =>
        SetRating(direction < 0 ? Math.Max(0, currentRating - ratingStep) : Math.Min(maxRating, currentRating + ratingStep));

    void SetRating(int rating)
    {
        currentRating = rating;
        // Above the maximum, where the owner's rating has fallen, a step up leads down to it.
        ratingStepper.Show(GuiHelpers.ToNumberString(rating), canGoDown: rating > 0, canGoUp: rating != maxRating);
    }

    void ShowCreateButton()
    {
        createFreeButton.IsInteractable = HasName;
        // A price that is too high can still be clicked: the player is offered more coins.
        createButtonGrayscaler.SetGrayscaleMode(!HasName || !userInventoryController.CanSpendPrice(currentPrice));
    }

    void Create()
    {
        // Checked again here because Enter in the text field and the greyed price button also lead
        // to this method.
        if (HasName) onGuildCreate?.Invoke(nameInput.Field.Value, currentRating, currentPrice);
    }
}
