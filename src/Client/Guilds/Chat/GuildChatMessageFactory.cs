/*
 * Turns a chat message model into a view in the scene. The type picks a template from the
 * settings, the template is instantiated under the parent, and the model is applied before the
 * caller gets the view.
 */
using Engine;
using Halden.App;
using Quillfen.Stratum.Logging;

namespace Halden.Guilds.Chat;

/// <summary>Makes the view that suits a message's type.</summary>
public sealed class GuildChatMessageFactory(Scope container, GameSettings settings) : IDefaultBindGlobal
{
    /// <summary>Null, after a line in the log, when the template is no message.</summary>
    public async Task<GuildsBaseChatMessageView?> Create(GuildChatMessageModel model, SceneObject parent, CancellationToken token)
    {
        // A type without a template, Unknown included, throws here, before anything is
        // instantiated.
        string template = model.MessageType switch
        {
            GuildChatMessageTypeEnum.Text => settings.guildsChatMessageViewRef,
            GuildChatMessageTypeEnum.Match => settings.guildsChatMessageMatchViewRef,
            GuildChatMessageTypeEnum.Rename => settings.guildsChatMessageRenameViewRef,
            GuildChatMessageTypeEnum.ChangeOwner => settings.guildsChatMessageChangeOwnerViewRef,
            GuildChatMessageTypeEnum.NewUser => settings.guildsChatMessageNewUserViewRef,
            GuildChatMessageTypeEnum.RemoveUser => settings.guildsChatMessageRemoveUserViewRef,
            _ => throw new ArgumentOutOfRangeException(nameof(model.MessageType), model.MessageType, "Unknown guild chat message type"),
        };
        // A cancelled call stops before the instantiation and so leaves no object under the
        // parent.
        token.ThrowIfCancellationRequested();
        var made = Assetry.InstantiateSync<Component>(template, parent, container);
        // By now the object stands under the parent, so one of the wrong kind has to be destroyed
        // or it would stay in the chat.
        if (made is not GuildsBaseChatMessageView view)
        {
            EngineConsole.LogError($"Blueprint '{template}' hasn't GuildsBaseChatMessageView component");
            made.Object.Destroy();
            return null;
        }
        view.ApplyMessage(model);
        return view;
    }
}
