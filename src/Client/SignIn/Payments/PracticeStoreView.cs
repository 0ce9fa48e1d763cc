/*
 * Shows one product in two forms: with buttons to pay, pay later or cancel, or with a reason and a
 * single OK button. Apply has to be called first, and ShowRefusal then changes the window to the
 * second form. Buttons report through Answer, which drops clicks that come too early and raises
 * Answered for the rest. The view never closes itself; whoever listens to Answered does that.
 */
using Engine;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Quillfen.Kinlay.Payments.Practice;
using static Halden.Ui.Kit.Pieces;

namespace Halden.SignIn.Payments;

/// <summary>A product with its price and the three answers, or with the reason why it is not sold now.</summary>
[Template("practice_store")]
public sealed class PracticeStoreView : Popup
{
    /// <summary>
    /// The window opens when the server has answered, perhaps just as an impatient player clicks or presses Enter again.
    /// An answer that comes sooner than this was not meant for it.
    /// </summary>
    const double deafSeconds = .3;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly CurrencySymbolService currencySymbolService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    readonly Image picture = Illustration("art/hard_m", 240);
    readonly Text nameLabel = Label("", 40), priceLabel = Title("", 72), noteLabel = Sentence("", 30);
    readonly KitButton payButton = new(Tone.Yellow, "practice_store_pay", 52);
    readonly KitButton laterButton = new(Tone.Blue, "practice_store_pay_later", 38);
    readonly KitButton cancelButton = new(Tone.Slate, "general_btn_cancel", 38), okButton = new(Tone.Blue, "general_btn_ok");
    readonly Stack answers = Column(24);
    double openedAt;

    public event Action<PracticeOutcome>? Answered;

    /// <summary>
    /// okButton is active only after ShowRefusal, so it tells which form is on screen. Enter and
    /// Escape then both mean OK; otherwise Enter pays and Escape cancels.
    /// </summary>
    public override Button? EscapeButton => okButton.IsEnabled ? okButton : cancelButton;
    public override Button? EnterButton => okButton.IsEnabled ? okButton : payButton;

    public void Apply(PracticeProduct product)
    {
        // Other products keep the picture that the field was created with.
        if (product.Name == "boxes") picture.Sprite = Assetry.LoadSprite("art/chest_gold");
        nameLabel.Value = localizationService.LocalizedOrKey($"practice_store_{product.Name}");
        priceLabel.Value = currencySymbolService.ReplaceDisplayRealPriceCurrencies($"{product.Price} {PracticeProduct.Currency}");
        // ShowRefusal writes its reason into this same label, so calling Apply after it would wipe
        // the reason out.
        noteLabel.Value = localizationService.Localize("practice_store_later_note", PracticeStore.Deferral.TotalSeconds);
    }

    public void ShowRefusal(string reasonKey)
    {
        noteLabel.Value = localizationService.LocalizedOrKey(reasonKey);
        // Hides the three answers together, since they share one column, and brings up OK in their
        // stead.
        answers.Object.Active = false;
        okButton.Object.Active = true;
    }

    protected override Component Content()
    {
        var product = Row(36, picture, Column(4, nameLabel, priceLabel)).Pad(24).On(Well(24));
        answers.With(payButton.Height(132), Row(24, cancelButton.Grow(), laterButton.Grow()).Height(108));
        // Hidden from the start, so a window that is never refused shows only the three answers.
        okButton.Height(124).Object.Active = false;
        return Column(32,
            Titled(Heading("practice_store_title")),
            product,
            Label("practice_store_no_money", 38, Colors.Growth),
            noteLabel,
            answers,
            okButton);
    }

    protected override void Created()
    {
        // Taken from the real clock as the window is created; Answer measures its delay from here.
        openedAt = clock.Real;
        payButton.Clicked += () => Answer(PracticeOutcome.Paid);
        laterButton.Clicked += () => Answer(PracticeOutcome.Deferred);
        cancelButton.Clicked += () => Answer(PracticeOutcome.UserCancelled);
        // The OK of a refusal also answers, as a cancellation, because the window is closed only
        // by an answer.
        okButton.Clicked += () => Answer(PracticeOutcome.UserCancelled);
    }

    void Answer(PracticeOutcome outcome)
    {
        // With openedAt at 10.0, a click at 10.2 is ignored and the window stays open, while one
        // at 10.4 counts. This holds for all four buttons, so Escape and Enter are no way round it
        // if they click them.
        if (clock.Real - openedAt >= deafSeconds) Answered?.Invoke(outcome);
    }
}
