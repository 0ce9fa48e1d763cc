/*
 * Shows two accounts side by side and raises onChoseAccount once the player has picked one and
 * confirmed it. Two buttons share one place: makeChoiceBtn, which only gives a hint, is seen until
 * the first tap on an account, then chooseBtn takes over. OnAccountClick keeps the picked id, and
 * Choose sends it and locks the window.
 */
using Engine;
using Halden.Data;
using Halden.Services.Localization;
using Halden.Ui.Hint;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.SignIn.MergeAccounts;

[Template("merge_accounts")]
public sealed class MergeAccountsView : Popup
{
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly MergeAccountsVariant first = new(), second = new();
    readonly KitButton makeChoiceBtn = new(Tone.Slate, "merge_btn_pick"), chooseBtn = new(Tone.Yellow, "merge_btn_choose");
    string chosenId = "";

    public event Action<string>? onChoseAccount;

    protected override float Width => 1000;
    MergeAccountsVariant[] Variants => [first, second];

    public void SetVariants(MergeAccountModel[] models)
    {
        // Zip stops at the shorter list, so of three models the first two are shown and the third
        // is only reported by this error.
        if (models.Length > Variants.Length) EngineConsole.LogError("[Merge accounts] Resolution variants count > 2. Will show only 2");
        foreach (var (variant, model) in Variants.Zip(models)) variant.SetData(model);
    }

    protected override Component Content() =>
        Column(40,
            Titled(Heading("merge_title")),
            Sentence("merge_accounts_description"),
            Row(40, first.Grow(), second.Grow()).Pad(14, 20, 14, 20),
            Layers(makeChoiceBtn.Fill(), chooseBtn.Fill()).Height(124));

    protected override void Created()
    {
        chooseBtn.Object.Active = false;
        foreach (var variant in Variants) variant.onClick += OnAccountClick;
        makeChoiceBtn.Clicked += () =>
        {
            string hint = localizationService.LocalizedOrKey("merge_accounts_description");
            hintPresenter.SafeLoadAndShowWindow(hint, HintTypeEnum.Neutral).Forget();
        };
        chooseBtn.Clicked += Choose;
    }

    void OnAccountClick(MergeAccountsVariant clicked)
    {
        // Both tiles are updated on each tap, so choosing one also dims the other and ends its
        // pulse.
        foreach (var variant in Variants) variant.SetChosen(variant == clicked);
        makeChoiceBtn.Object.Active = false;
        chooseBtn.Object.Active = true;
        chosenId = clicked.Id;
    }

    /// <summary>Until the server has answered, the window shows the choice, which can't be changed any more.</summary>
    void Choose()
    {
        chooseBtn.IsInteractable = false;
        // With the handlers gone, a tap on the other tile can no longer move the highlight away
        // from the account that was sent.
        foreach (var variant in Variants) variant.onClick -= OnAccountClick;
        onChoseAccount?.Invoke(chosenId);
    }
}
