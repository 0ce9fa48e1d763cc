/*
 * Shows an invitation to a battle with its sender, its age, the time left and one button.
 * ApplyMessage compares the sender with the user and picks side, colours and caption: cancel for
 * the sender, battle for others. ToggleAction switches the button, and UpdateTimers reads that
 * same switch to choose between the countdown and the note that the request is accepted.
 */
using Engine;
using Halden.Common;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.Chat;

/// <summary>An invitation to a friendly battle: others accept it here, and its sender takes it back.</summary>
[Template("chat_match")]
public sealed class GuildsChatMessageMatchView : GuildsBaseChatMessageView
{
    /// <summary>
    /// The time is in seconds: an invitation of age 120 shows 180 left, and one older than 300
    /// shows zero.
    /// </summary>
    const float expireTime = 300, textWidth = 500;
    readonly Text nickNameLabel = Label("", 30), sendTimeLabel = Small(""), expireTimeLabel = Small("", Colors.Growth, 28);
    readonly KitButton actionButton = new(Tone.Lime, "", 38);

    public override void ApplyMessage(GuildChatMessageModel model)
    {
        Object.Name = $"message_match_{model.Id}";
        bool isOwn = model.Sender == userController.UserId;
        nickNameLabel.Value = Markup.Plain(model.DisplayName);
        nickNameLabel.Color = isOwn ? Colors.Cream : Colors.Neutral;
        sendTimeLabel.Color = isOwn ? SideTone.Player.Quiet : Colors.Quiet;
        backgroundImage.Sprite = SpeechPlate(isOwn);
        actionButton.Tone = isOwn ? Tone.Red : Tone.Lime;
        actionButton.Text = localizationService.LocalizedOrKey(isOwn ? "general_btn_cancel" : "guild_btn_battle");
        // Comes last because it calls UpdateTimers, which fills the labels with the times.
        Show(model, side: isOwn ? 1 : 0, textWidth);
    }

    public override void ToggleAction(bool enabled)
    {
        actionButton.IsInteractable = enabled;
        // The text below the message depends on the button's state, so it is written again now and
        // not at the next tick.
        UpdateTimers();
    }

    public override void UpdateTimers()
    {
        sendTimeLabel.Value = AgeText;
        string left = Helper.GetTimeLocalizedFormat(Math.Max(0, expireTime - Age), localizationService);
        expireTimeLabel.Value = actionButton.IsInteractable
            ? $"{localizationService.LocalizedOrKey("guild_chat_time_runs_short")} {left}"
            : localizationService.LocalizedOrKey("guild_chat_request_accepted");
    }

    protected override Stack Content()
    {
        messageLabel.Align = 0;
        messageLabel.Color = Colors.Cream;
        expireTimeLabel.Align = 0;
        // Cancelling and accepting raise the same event without arguments, so a listener has to
        // find out by itself which one was meant.
        actionButton.Clicked += TriggerDeleteMessage;
        var head = Row(12, nickNameLabel, sendTimeLabel, Space());
        var texts = Column(2, head, messageLabel, expireTimeLabel).Align(0, .5f).Width(textWidth);
        return Row(20, Icon("battle", 84, 4), texts, actionButton.Size(220, 92)).Pad(24, 16, 26, 18);
    }
}
