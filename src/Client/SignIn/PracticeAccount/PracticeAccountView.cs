/*
 * Leads the player through three pages, of which one shows at a time: the choice, the new key and
 * the field for an old key. Show switches the pages, and ShowButtons then works out from Key and
 * isWaiting what can be pressed. The view judges no key itself: it raises NewAccountAsked,
 * KeyEntered and Cancelled, and its owner answers through WaitFor, ShowNewKey and ShowRefusal. A
 * new key also goes out by KeyEntered, once the player presses the continue button.
 */
using Engine;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.SignIn.PracticeAccount;

/// <summary>The choice between a new account and one that the player has; then the new key to copy, or a field for the old one.</summary>
[Template("practice_account")]
public sealed class PracticeAccountView : Popup
{
    const int longestKey = 60;

    [ZInject] readonly Clipboard clipboard = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    readonly Text messageLabel = Sentence(), keyLabel = Label("", 42), refusalLabel = Label("", 32, Colors.Short);
    readonly TextBox keyBox = new("XXXXX-XXXXX-XXXXX-XXXXX", height: 104);
    readonly KitButton newAccountButton = new(Tone.Yellow, "practice_account_new"), haveKeyButton = new(Tone.Blue, "practice_account_have_key");
    readonly KitButton playOnButton = new(Tone.Yellow, "practice_account_play_on");
    readonly KitButton copyButton = new(Tone.Blue, "settings_copy", 38), pasteButton = new(Tone.Slate, "practice_account_paste", 32);
    readonly KitButton continueButton = new(Tone.Yellow, "practice_account_continue");
    readonly KitButton cancelButton = new(Tone.Slate, "general_btn_cancel", 38), backButton = new(Tone.Slate, "practice_account_back", 38);
    readonly Stack choicePage = Column(24), newKeyPage = Column(24), oldKeyPage = Row(16);
    bool isLost, isWaiting;

    public event Action? NewAccountAsked, Cancelled;
    public event Action<string>? KeyEntered;

    /// <summary>
    /// The way out depends on the page: back from the old key, playing on after a loss, otherwise
    /// cancel. Show hides the cancel button in the first two cases, so it comes last here.
    /// </summary>
    public override Button? EscapeButton => Array.Find([backButton, playOnButton], button => button.IsEnabled) ?? cancelButton;
    public override Button? EnterButton => continueButton;

    /// <summary>
    /// On the new key's page the made key counts, elsewhere the trimmed text of the field. As this
    /// depends on the active page, Show must switch pages before it calls ShowButtons.
    /// </summary>
    string Key => newKeyPage.Object.Active ? keyLabel.Value : keyBox.Field.Value.Trim();

    /// <summary>Nothing else can be asked meanwhile. When the window has closed by then, the wait is cancelled.</summary>
    public async Task<T> WaitFor<T>(Task<T> answer)
    {
        // Taken before the wait, since the window may be gone when the answer comes.
        var life = Object.Life;
        isWaiting = true;
        ShowButtons();
        var result = await answer;
        // Throws before any button is touched, and so also skips what the caller would do with the
        // result.
        life.ThrowIfCancellationRequested();
        isWaiting = false;
        ShowButtons();
        return result;
    }

    /// <summary>The player has had an account here. A new one would not lead to his game, but he can play on as a guest.</summary>
    public void ShowLoss()
    {
        isLost = true;
        ShowChoice();
    }

    public void ShowNewKey(string key)
    {
        // Set before Show, because ShowButtons enables the continue button only when Key has text.
        keyLabel.Value = key;
        Show(newKeyPage, "practice_account_keep_key");
    }

    /// <summary>
    /// Call it after WaitFor has returned: WaitFor ends with ShowButtons, which would hide the
    /// refusal again.
    /// </summary>
    public void ShowRefusal(string reasonKey)
    {
        refusalLabel.Value = localizationService.LocalizedOrKey(reasonKey);
        refusalLabel.Object.Active = true;
        if (oldKeyPage.Object.Active) keyBox.Field.Activate();
    }

    protected override Component Content()
    {
        choicePage.With(playOnButton.Height(124), newAccountButton.Height(124), haveKeyButton.Height(124));
        newKeyPage.With(Column(0, keyLabel).Pad(30).On(Well(18)), copyButton.Height(104));
        oldKeyPage.With(keyBox.Grow(), pasteButton.Height(104));
        return Column(28,
            Titled(Heading("practice_account_title")),
            messageLabel,
            choicePage,
            newKeyPage,
            oldKeyPage,
            refusalLabel,
            continueButton.Height(124),
            cancelButton.Height(104),
            backButton.Height(104));
    }

    protected override void Created()
    {
        keyBox.Field.MaxLength = longestKey;
        keyBox.Field.Changed += ShowButtons;
        keyBox.Field.Submitted += Submit;
        newAccountButton.Clicked += () => NewAccountAsked?.Invoke();
        playOnButton.Clicked += () => Cancelled?.Invoke();
        haveKeyButton.Clicked += AskForKey;
        copyButton.Clicked += Copy;
        pasteButton.Clicked += Paste;
        continueButton.Clicked += Submit;
        cancelButton.Clicked += () => Cancelled?.Invoke();
        backButton.Clicked += ShowChoice;
        ShowChoice();
    }

    void ShowChoice()
    {
        // After a loss, playing on takes the place of both the new account and the cancel button.
        // It raises Cancelled too, so the owner sees the same answer.
        playOnButton.Object.Active = isLost;
        newAccountButton.Object.Active = !isLost;
        Show(choicePage, isLost ? "practice_account_lost" : "practice_account_about");
    }

    void AskForKey()
    {
        Show(oldKeyPage, "practice_account_enter_key");
        keyBox.Field.Activate();
    }

    void Show(Stack page, string messageKey)
    {
        messageLabel.Value = localizationService.LocalizedOrKey(messageKey);
        foreach (var other in (Stack[])[choicePage, newKeyPage, oldKeyPage]) other.Object.Active = other == page;
        continueButton.Object.Active = page != choicePage;
        backButton.Object.Active = page == oldKeyPage;
        cancelButton.Object.Active = page == newKeyPage || (page == choicePage && !isLost);
        ShowButtons();
    }

    /// <summary>
    /// Runs after a change of page, of typed text or of waiting. It also clears the last refusal,
    /// so that the message goes as soon as the player edits the key.
    /// </summary>
    void ShowButtons()
    {
        refusalLabel.Object.Active = false;
        newAccountButton.IsInteractable = !isWaiting;
        haveKeyButton.IsInteractable = !isWaiting;
        continueButton.IsInteractable = !isWaiting && Key.Length > 0;
    }

    void Copy()
    {
        clipboard.Text = Key;
        copyButton.Text = localizationService.LocalizedOrKey("practice_account_copied");
    }

    void Paste()
    {
        // Trims before it cuts, so that blanks around a key do not use up its room. If 70
        // characters are left after the trim, the first 60 stay.
        keyBox.Field.Value = string.Concat(clipboard.Text.Trim().Take(longestKey));
        ShowButtons();
    }

    void Submit()
    {
        // The field can submit while the button is disabled, with an empty box or during a wait,
        // so the button's state is checked for both routes.
        if (continueButton.IsInteractable) KeyEntered?.Invoke(Key);
    }
}
