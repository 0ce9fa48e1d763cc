/*
 * Shows a written message under a head with nickname, role and age. ApplyMessage compares the
 * sender with the user, which decides side, plate and colours, and then lets Show measure the box.
 * The age is renewed every second through UpdateTimers.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.Chat;

/// <summary>What a member has written. The player's own words stand at the right.</summary>
[Template("chat_message")]
public sealed class GuildsChatMessageView : GuildsBaseChatMessageView
{
    const float widest = 760;
    readonly Text nickNameLabel = Label("", 30), memberTypeLabel = Small(""), sendTimeLabel = Small("");

    public override void ApplyMessage(GuildChatMessageModel model)
    {
        Object.Name = $"message_{model.Id}";
        bool isOwn = model.Sender == userController.UserId;
        // Admin is the role of the owner. Whatever else the role may be, the caption is that of a
        // member.
        bool isOwner = model.MemberType == GuildMemberTypeEnum.Admin;
        nickNameLabel.Value = Markup.Plain(model.DisplayName);
        nickNameLabel.Color = isOwn ? Colors.Cream : Colors.Neutral;
        memberTypeLabel.Value = localizationService.LocalizedOrKey(isOwner ? "member_type_Owner" : "member_type_Member");
        memberTypeLabel.Color = isOwn ? SideTone.Player.Quiet : Colors.Quiet;
        sendTimeLabel.Color = memberTypeLabel.Color;
        backgroundImage.Sprite = SpeechPlate(isOwn);
        // Called after the label has its font and the colours are set, since it measures the text
        // and writes the age.
        Show(model, side: isOwn ? 1 : 0, widest);
    }

    /// <summary>
    /// Touches just the age, so the sizes that Show has fixed for the text stay valid.
    /// </summary>
    public override void UpdateTimers() => sendTimeLabel.Value = AgeText;

    protected override Stack Content()
    {
        messageLabel.Align = 0;
        messageLabel.Color = Colors.Cream;
        sendTimeLabel.Align = 1;
        // The box keeps its width while the seconds count.
        sendTimeLabel.Rect.Minimum = new(190, 0);
        var head = Row(12, nickNameLabel, memberTypeLabel, Space(), sendTimeLabel);
        return Column(2, head, messageLabel).Pad(26, 14, 26, 16).Align(0, 1);
    }
}
