/*
 * Swaps a row of buttons for a text field with a send key, and reports the written message through
 * Submitted. The buttons come from outside and share one place with the field; Show keeps one of
 * the two active. Open starts the writing, and a submit, a cancel or leaving the field empty ends
 * it.
 */
using Engine;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.Chat;

/// <summary>The field for a message. It takes the place of the chat's buttons while the player writes.</summary>
public sealed class ChatInput(Component buttons) : Widget
{
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly TextBox chatInputField = new(height: 108);
    readonly KitButton chatInputFieldSubmitButton = new(Tone.Blue, Icon("forward", 56));
    readonly Stack inputContainer = Row(20);

    public event Action<string>? Submitted;

    TextField Field => chatInputField.Field;

    public void Open()
    {
        Field.Placeholder = localizationService.LocalizedOrKey("guild_chat_placeholder");
        // The field is inactive until now, so it is shown before it is given the focus.
        Show(isOpen: true);
        Field.Activate();
    }

    protected override Component Build()
    {
        Field.MaxLength = GuildChatMessageModel.LongestText;
        inputContainer.With(chatInputField.Grow(), chatInputFieldSubmitButton.Size(148, 108));
        return Layers(buttons.Fill(), inputContainer.Fill()).Height(124);
    }

    protected override void Created()
    {
        Field.Submitted += Submit;
        Field.Ended += OnEnded;
        chatInputFieldSubmitButton.Clicked += Submit;
    }

    /// <summary>
    /// Starts closed each time it is enabled, even if it was open when it was disabled.
    /// </summary>
    protected override void Enabled() => Show(isOpen: false);

    void Submit()
    {
        string text = Field.Value;
        // Emptied and closed before the event, so subscribers find the field ready for the next
        // message. The text is handed on as typed, also when it is empty.
        Field.Value = "";
        Show(isOpen: false);
        Submitted?.Invoke(text);
    }

    void OnEnded(bool isCancelled)
    {
        // A field left with text in it stays open, so the send key is still there to be clicked
        // after the focus has gone.
        if (isCancelled || Field.Value == "") Show(isOpen: false);
    }

    void Show(bool isOpen)
    {
        inputContainer.Object.Active = isOpen;
        buttons.Object.Active = !isOpen;
    }
}
