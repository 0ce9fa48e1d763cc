/*
 * Shows the controls of a training both while its board is prepared and while its match runs;
 * OnShow picks the form by IsValidGame. Build lays out the parts and Created wires their clicks.
 * The popup for saved boards works on the array that ApplyStates last received, and the dropdown's
 * index selects from it. Clicks there are passed on as events, which TrainingPresenter handles,
 * and its answer comes back through ApplyStates. Side, start and end clicks go straight to the
 * controllers or the dispatcher.
 */
using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Match.Hud;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Hint;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Training;

/// <summary>Over the field of a training: the side to play for, all cards, the way on, and a popup for the saved boards.</summary>
[Template("training")]
public sealed class TrainingView : BaseView
{
    const int shortestName = 3, longestName = 24;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameDeckController deckController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    readonly TrainingCardList cards = new();
    readonly GameTimerLabel timer = new();
    readonly SideButton playerButton = new(SideTone.Player, "training_player"), enemyButton = new(SideTone.Enemy, "training_enemy");
    readonly KitButton stateButton = new(Tone.Slate, "training_states", 34), endButton = new(Tone.Yellow, "", 34);
    readonly Image uiLocker = new();

    readonly Stack statePopupContainer = Layers();
    readonly Dropdown stateDropdown = new();
    readonly TextBox stateInput = new();
    readonly KitButton closeButton = Close(),
        createStateButton = new(Tone.Lime, "training_state_create", 36),
        loadStateButton = new(Tone.Blue, "training_state_load", 36),
        saveStateButton = new(Tone.Blue, "training_state_save", 36),
        deleteStateButton = new(Tone.Red, "training_state_delete", 36);
    /// <summary>
    /// A separate array from the presenter's list but with the same objects in it, so a change to a
    /// state is seen on both sides.
    /// </summary>
    TrainingMapData[] maps = [];

    public event Action<string>? onCreateState;
    public event Action<TrainingMapData>? onLoadState, onSaveState, onDeleteState;
    public event Action? onOpenStates;

    public override Button? EscapeButton => closeButton;
    public override Button? EnterButton => createStateButton;

    /// <summary>
    /// Null when the dropdown has no choice (-1) or an index outside the array.
    /// </summary>
    TrainingMapData? Selected => maps.ElementAtOrDefault(stateDropdown.Chosen);

    /// <param name="index">The selected one; -1 for none.</param>
    public void ApplyStates(TrainingMapData[] states, int index)
    {
        maps = states;
        stateDropdown.Options = [.. states.Select(state => $"{state.name} ({state.mapId})")];
        stateDropdown.Chosen = index;
        // Called here as well as on a change of the dropdown, because the same index may now stand
        // for another state.
        ShowSelected();
    }

    protected override Component Build()
    {
        var sides = Row(0, playerButton.Grow(), enemyButton.Grow()).Pad(6).On(FieldPlate(20)).Size(400, 92);
        return Layers(
            Layers(
                stateButton.Size(210, 92).Pin(.5f, 1, -325, -76),
                timer.Pin(.5f, 1, -325, -76),
                sides.Pin(.5f, 1, 0, -76),
                endButton.Size(210, 92).Pin(.5f, 1, 325, -76),
                cards).OnStage(),
            StatePopup().Fill(),
            uiLocker.Fill());
    }

    protected override void Created()
    {
        stateInput.Field.MaxLength = longestName;
        stateInput.Field.Placeholder = localizationService.LocalizedOrKey("training_state_name");
        stateDropdown.Placeholder = localizationService.LocalizedOrKey("training_state_none");
        playerButton.Clicked += () => PlayFor(gameService.PlayerId);
        enemyButton.Clicked += () => PlayFor(gameService.EnemyId);
        endButton.Clicked += OnEndClick;
        stateButton.Clicked += OnStateClick;
        stateInput.Field.Submitted += OnCreateClick;
        closeButton.Clicked += HidePopup;
        stateDropdown.Changed += _ => ShowSelected();
        createStateButton.Clicked += OnCreateClick;
        loadStateButton.Clicked += OnLoadClick;
        saveStateButton.Clicked += OnSaveClick;
        // Unlike the other actions this leaves the popup open, and the presenter's ApplyStates
        // then refreshes the selection in it.
        deleteStateButton.Clicked += () => onDeleteState?.Invoke(Selected!);
    }

    public override void OnShow()
    {
        bool isMatch = gameService.IsValidGame;
        stateButton.Object.Active = !isMatch;
        timer.Object.Active = isMatch;
        endButton.Text = localizationService.LocalizedOrKey(isMatch ? "training_end" : "general_btn_start");
        endButton.Tone = isMatch ? Tone.Red : Tone.Yellow;
        endButton.Renew();
        uiLocker.Object.Active = false;
        // Set directly and not through HidePopup, which would play the closing sound on each show.
        statePopupContainer.Object.Active = false;
        // Each show starts on the player's own side, whichever was chosen before.
        PlayFor(gameService.PlayerId);
    }

    Stack StatePopup()
    {
        var outside = new Button { IsBackdrop = true }.With(new Image(Dark(.5f)).Fill());
        outside.Clicked += HidePopup;
        var content = Column(28,
            Titled(Heading("training_states_title")),
            stateDropdown,
            Row(24, loadStateButton.Grow(), deleteStateButton.Grow()).Height(104),
            stateInput,
            Row(24, saveStateButton.Grow(), createStateButton.Grow()).Height(104),
            closeButton);
        return statePopupContainer.With(outside.Fill(), content.Pad(36, 40, 36, 36).On(Plate(1, 36)).Width(920).Pin(.5f, .5f));
    }

    /// <summary>
    /// Disables the button of the side being played, so the click left is the one that switches.
    /// For the enemy's id the player's button is on and the enemy's is off.
    /// </summary>
    void PlayFor(PlayerId player)
    {
        playerButton.IsInteractable = player != gameService.PlayerId;
        enemyButton.IsInteractable = player == gameService.PlayerId;
        deckController.SelectedPlayerId = player;
        deckController.DeselectSlot(player);
    }

    void OnEndClick()
    {
        // Within this view it is lifted again only by the next OnShow.
        uiLocker.Object.Active = true; // The board must stay as the server has been told.
        // The same test as in OnShow, so the action matches the button's text: end a running
        // match, or announce that the preparation is over.
        if (gameService.IsValidGame) gameController.ForceEndGame();
        else eventDispatcher.Trigger<OnTrainingPrepareEnd>();
    }

    void OnStateClick()
    {
        if (statePopupContainer.Object.Active) HidePopup();
        else ShowPopup();
    }

    void OnCreateClick()
    {
        // A refused name returns before HidePopup, so the popup stays open for the player to
        // correct it.
        if (ReadName() is not { } name) return;
        HidePopup();
        onCreateState?.Invoke(name);
    }

    void OnLoadClick()
    {
        HidePopup();
        // Selected can't be null on a click, because ShowSelected disables this button while
        // nothing is chosen; saving and deleting rely on the same.
        onLoadState?.Invoke(Selected!);
    }

    void OnSaveClick()
    {
        if (ReadName() is not { } name) return;
        var state = Selected!;
        // Renames the presenter's own object, and must come before the event: the presenter reads
        // the name from the state when it takes the new board. If it refuses the save, it reads
        // the stored states again to restore the old name.
        state.name = name;
        HidePopup();
        onSaveState?.Invoke(state);
    }

    /// <summary>Null when the name is too short, which a hint tells the player.</summary>
    string? ReadName()
    {
        // Trimmed before it is measured, so " ab " counts as 2 and is refused. The upper limit is
        // left to the field's MaxLength.
        string name = stateInput.Field.Value.Trim();
        if (name.Length >= shortestName) return name;
        EngineConsole.LogWarning("Too small comment");
        hintPresenter.SafeLoadAndShowWindow(localizationService.Localize("training_state_short_name", shortestName), HintTypeEnum.Bad).Forget();
        return null;
    }

    void ShowSelected()
    {
        // Puts the chosen state's name into the input, so saving without typing keeps it. With no
        // choice the input is cleared.
        stateInput.Field.Value = Selected?.name ?? "";
        deleteStateButton.Renew();
        foreach (var button in new[] { loadStateButton, saveStateButton, deleteStateButton }) button.IsInteractable = Selected != null;
    }

    void ShowPopup()
    {
        statePopupContainer.Object.Active = true;
        audioController.PlaySound(AudioConstant.windowOpen);
        // Raised when the popup is already active; the presenter uses it to report states that
        // could not be read.
        onOpenStates?.Invoke();
    }

    void HidePopup()
    {
        statePopupContainer.Object.Active = false;
        audioController.PlaySound(AudioConstant.windowClose);
    }
}
