/*
 * Shows news of the guild as one centred strip with an icon and a sentence. The nested classes
 * differ in template and icon, while layout and filling are shared here.
 */
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.Chat;

/// <summary>What has happened to the guild, in the middle of the chat. Each kind of news has its icon.</summary>
public abstract class GuildsChatMessageShortView(string icon) : GuildsBaseChatMessageView
{
    const float widest = 800;

    public override void ApplyMessage(GuildChatMessageModel model)
    {
        Object.Name = $"message_short_{model.Id}";
        Show(model, side: .5f, widest);
    }

    protected override Stack Content()
    {
        // The strip is the same for every message, so it is set once while building and not in
        // ApplyMessage.
        backgroundImage.Sprite = Strip(.5f, 16);
        messageLabel.Style = messageLabel.Style with { Size = 28 };
        return Row(14, Icon(icon, 36, 0), messageLabel).Pad(22, 10, 26, 10);
    }

    /// <summary>
    /// Private like its siblings: code outside this class handles them through the base types.
    /// </summary>
    [Template("chat_rename")]
    sealed class Rename() : GuildsChatMessageShortView("edit");

    [Template("chat_change_owner")]
    sealed class ChangeOwner() : GuildsChatMessageShortView("crown");

    [Template("chat_new_user")]
    sealed class NewUser() : GuildsChatMessageShortView("add_player");

    [Template("chat_remove_user")]
    sealed class RemoveUser() : GuildsChatMessageShortView("leave");
}
