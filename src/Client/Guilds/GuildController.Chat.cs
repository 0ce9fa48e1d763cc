/*
 * Takes the chat's pushes into the guild's history and keeps the guild's data in step with them. A
 * push is read into a model, stored, announced by an event and, if it tells of a change in the
 * guild, followed by a reload. CatchUp runs as one loop at a time: isBehind asks for another
 * round, and catchingUp tells whether the loop is alive. New owners are first shown without a
 * name, and their messages are rewritten once the nicknames arrive.
 */
using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Guilds.Commands;
using Halden.Services.Localization;
using Halden.Ui.Hint;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Guilds.GuildChatMessageTypeEnum;

namespace Halden.Guilds;

public sealed partial class GuildController
{
    /// <summary>
    /// Shown for a new owner until his nickname is known, and kept if none is found.
    /// </summary>
    const string unknownName = "…";

    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    /// <summary>Messages that the guild has a new owner. They name him only by his id, so his nickname has to be asked for.</summary>
    readonly List<(OnReceiveChatMessageCommand Push, PlayerId NewOwner)> handOvers = [];
    Task catchingUp = Task.CompletedTask;
    bool isBehind;

    /// <summary>The text enters the chat when the server sends it back.</summary>
    public Task SendToChat(string message, CancellationToken token) =>
        commandServer.SendCommandAndForget(new SendToGuildChatCommand { message = message }, token);

    /// <summary>
    /// The keys and the hand-overs belong to messages by their ids, so they go together with the
    /// messages.
    /// </summary>
    void ClearChat()
    {
        guildService.ClearChatMessages();
        matchKeys.Clear();
        handOvers.Clear();
    }

    void OnReceiveChatMessageCommand(OnReceiveChatMessageCommand push)
    {
        // Read first, so a push of an unknown type leaves no trace in the chat.
        if (Read(push) is not { } message)
        {
            EngineConsole.LogError($"Unknown chat message type {push.type}");
            return;
        }
        // Stops a repeated id here, so its event and its reload do not happen twice.
        if (!guildService.AddChatMessage(message))
        {
            EngineConsole.LogError($"Chat message {message.Id} has come twice");
            return;
        }
        // Stored before the event below, so that a listener already finds the key of the match.
        if (push.type == GuildChatMessageTypeEnum.Match)
            matchKeys[message.Id] = Payload<GuildChatMessageMatchCreateData>(push).matchKey;
        if (push.type == ChangeOwner) handOvers.Add((push, Payload<GuildChatMessageChangeOwnerData>(push).newOwnerId));
        eventDispatcher.Trigger(new OnGuildChatMessageReceived(message.Id));
        // Texts and invitations leave the guild as it is and need no reload.
        if (push.type is Rename or ChangeOwner or NewUser or RemoveUser) NoteChange();
    }

    GuildChatMessageModel? Read(OnReceiveChatMessageCommand push)
    {
        switch (push.type)
        {
            case GuildChatMessageTypeEnum.Text:
                var text = Payload<GuildChatMessageTextData>(push);
                return Message(text.message, text.senderId);
            case GuildChatMessageTypeEnum.Match:
                return Message(Say("guild_chat_friendly_battle_wait"), Payload<GuildChatMessageMatchCreateData>(push).sender);
            case Rename:
                var rename = Payload<GuildChatMessageRenameData>(push);
                return Message(Say("guild_chat_change_guild_name", rename.newName), rename.userId);
            case ChangeOwner:
                // The payload names the new owner and not who handed over, so the message has no
                // sender.
                return Message(DescribeHandOver(push, unknownName), Constants.noPlayer);
            case NewUser:
                return Message(Say("guild_chat_player_joined"), Payload<GuildChatMessageNewUserData>(push).userId);
            case RemoveUser:
                return Message(Say("guild_chat_player_dismiss"), Payload<GuildChatMessageRemoveUserData>(push).userId);
            default:
                return null;
        }

        string Say(string key, string what = "") => localizationService.Localize(key, push.displayName, what);

        GuildChatMessageModel Message(string text, PlayerId sender)
        {
            // The server counts in seconds, while the model holds local time.
            var sent = DateTimeOffset.FromUnixTimeSeconds(push.sendTimeStamp).LocalDateTime;
            return new(push.messageId, text, push.displayName, push.memberType, sender, sent, push.type);
        }
    }

    /// <summary>
    /// Parses the whole raw object again as T, since the payload's keys stand beside the common
    /// ones.
    /// </summary>
    T Payload<T>(OnReceiveChatMessageCommand push) => dataParser.ParseData<T>(push.GetRaw())!;

    string DescribeHandOver(OnReceiveChatMessageCommand push, string newOwner) =>
        localizationService.Localize("guild_chat_player_new_lead", push.displayName, newOwner);

    /// <summary>
    /// The flag is set before the check: a loop that is still running sees it and makes another
    /// round, so no change is lost.
    /// </summary>
    void NoteChange()
    {
        isBehind = true;
        if (!catchingUp.IsCompleted) return;
        catchingUp = CatchUp(requests.Connection);
        catchingUp.Forget();
    }

    /// <summary>A history brings many changes at once: one reload serves them all.</summary>
    async Task CatchUp(CancellationToken token)
    {
        while (isBehind)
        {
            // Taken before the wait, because the guild may be gone after the reload and its name
            // is needed for the hint.
            var former = guildService.GetUserGuild();
            // Lets the other pushes of a burst arrive: twenty in one frame set the same flag and
            // cost one reload.
            await Wait.NextFrame(token);
            // Lowered before the requests, not after them. A change that comes while they run
            // raises it again and gets its own round.
            isBehind = false;
            await Task.WhenAll(NameNewOwners(token), UpdateGuild(token));
            // A guild before and none after means that the user has lost it. A user who had none
            // gets no hint.
            if (former != null && guildService.GetUserGuild() == null)
                Hint(localizationService.Localize("guild_lost", Markup.Plain(former.Name)));
        }
    }

    async Task NameNewOwners(CancellationToken token)
    {
        // Copied and cleared before the await, so hand-overs that arrive meanwhile wait for the
        // next round and are not wiped.
        var unnamed = handOvers.ToArray();
        handOvers.Clear();
        var owners = await userController.GetUserInfo([.. unnamed.Select(handOver => handOver.NewOwner)], token);
        // Pairs by position, so the answers must come in the order of the ids: the second owner
        // belongs to the second message. A null owner leaves the message with unknownName.
        foreach (var (handOver, owner) in unnamed.Zip(owners))
            guildService.RewriteMsg(handOver.Push.messageId, DescribeHandOver(handOver.Push, owner?.Nickname ?? unknownName));
    }

    void Hint(string text) => hintPresenter.SafeLoadAndShowWindow(text, HintTypeEnum.Neutral).Forget();
}
