/*
 * Builds all three faces once and then only switches which one is active. ApplyUserGuild,
 * ApplyGuilds and ApplyLocked each go through ShowFace, which also empties the chat when the guild
 * changes. Messages enter through Add, whether they are history or new, and are later found by
 * their id. Clicks leave as events, so the view itself sends nothing to the server.
 */
using Engine;
using Halden.Guilds.Chat;
using Halden.Guilds.List;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.Page;

/// <summary>The page has three faces: locked, the guilds that the player could join, and the chat of his own.</summary>
[Template("guilds")]
public sealed class GuildsView : BaseView
{
    /// <summary>
    /// The most recommended guilds shown: of 11, the first 8 in the order given.
    /// </summary>
    const int slots = 8;
    /// <summary>
    /// Both the space above the faces and the height of the top shadow, which must agree.
    /// </summary>
    const float topMargin = 164;

    [ZInject] readonly GuildChatMessageFactory guildChatMessageFactory = null!;
    [ZInject] readonly GuildListItemViewFactory itemFactory = null!;
    [ZInject] readonly GuildService guildService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    readonly Stack chatContainer = Column(24), noGuildContainer = Column(24), lockedContainer = Column(24);
    readonly Stack isFirstGuildContainer = Layers();
    readonly Text guildNameLabel = Heading("", 50), guildOnlineLabel = Caption("", 32), lockedLabel = Sentence(size: 40);
    readonly Text listTitle = Heading("", 50);
    readonly KitButton
        createButton = new(Tone.Yellow, "guild_btn_create"),
        searchButton = new(Tone.Blue, Icon("search", 52), Label(Tone.Blue, "guild_btn_search", 42)),
        guildButton = new(Tone.Slate, Icon("members", 46), Label(Tone.Slate, "guild_btn_info", 34)),
        messageButton = new(Tone.Blue, Icon("chat", 56), Label(Tone.Blue, "guild_btn_write", 42)),
        matchButton = new(Tone.Yellow, Icon("battle", 60, 0, Tone.Yellow.Label), Label(Tone.Yellow, "guild_friendly_battle_title", 42));
    readonly GuildList items = new();
    readonly ChatList chat = new();
    readonly ChatInput chatInput;
    /// <summary>
    /// Set in Build, before anything can change the guild and so reach it in ShowFace.
    /// </summary>
    VerticalMainScrollOverrideEffects overrideEffects = null!;
    /// <summary>
    /// The guild whose messages the chat holds, or None while another face is shown.
    /// </summary>
    long currentGuild = GuildData.None;

    /// <summary>
    /// Assigned here because a field initializer can't use the buttons, which are instance fields.
    /// </summary>
    public GuildsView() => chatInput = new(Row(24, messageButton.Grow(), matchButton.Grow(1.5f)));

    public event Action? onCreateGuild, onSearchGuild, onShowGuild, onStartMatch;
    public event Action<string>? onSendChatMessage;
    public event Action<GuildChatMessageModel>? onMatchMessageClick;

    public override Button? EnterButton => messageButton;

    /// <param name="messages">Those that are shown already stay as they are.</param>
    public async Task ApplyUserGuild(GuildModel guild, GuildChatMessageModel[] messages, CancellationToken token)
    {
        // Comes first: it drops the messages of another guild, so the search below finds only
        // those of this one.
        ShowFace(chatContainer, guild.Id);
        guildNameLabel.Value = Markup.Plain(guild.Name);
        guildOnlineLabel.Value = $"{localizationService.LocalizedOrKey("guild_online")}: <size=106%>{GuildTexts.Members(guild)}</size>";
        // Each message is awaited before the next is begun, which keeps them in order.
        foreach (var message in messages)
            if (chat.Find(message.Id) == null) await Add(message, isNew: false, token);
    }

    public Task ApplyGuilds(GuildModel[] models, CancellationToken token)
    {
        ShowFace(noGuildContainer);
        // An empty list gets the notice laid over it and the plain title instead of the one for
        // recommendations.
        isFirstGuildContainer.Object.Active = models.Length == 0;
        listTitle.Value = localizationService.LocalizedOrKey(models.Length == 0 ? "guilds" : "guild_recommended");
        return items.Show([.. models.Take(slots)], itemFactory, token);
    }

    public void ApplyLocked()
    {
        ShowFace(lockedContainer);
        lockedLabel.Value = localizationService.Localize("guild_locked", guildService.UnlockRating);
    }

    public void ClearGuilds() => ShowFace(null);

    public Task<GuildsBaseChatMessageView?> AddMessage(GuildChatMessageModel message, CancellationToken token) =>
        Add(message, isNew: true, token);

    /// <summary>
    /// An id that is not shown is ignored, here and in ToggleAction. That happens when a message
    /// changes before its view has been created.
    /// </summary>
    public void UpdateMessage(GuildChatMessageModel message) => chat.Find(message.Id)?.ApplyMessage(message);
    public void DeleteMessage(long messageId) => chat.Remove(messageId);
    public void ToggleAction(long messageId, bool enabled) => chat.Find(messageId)?.ToggleAction(enabled);
    public void ToggleMatchButton(bool enabled) => matchButton.IsInteractable = enabled;
    public void ToggleGuildButton(bool enabled) => guildButton.IsInteractable = enabled;

    protected override Component Build()
    {
        overrideEffects = Object.Add(new VerticalMainScrollOverrideEffects { topShadowHeight = topMargin });
        // Needs overrideEffects from the line above.
        ReportScroll();
        var summary = Row(12, guildOnlineLabel, Space(), guildButton.Height(84)).Pad(16, 0, 0, 0);
        chatContainer.With(Titled(guildNameLabel).Height(72), summary, chat.Grow(), chatInput);

        isFirstGuildContainer.With(Notice(Icon("guild", 260, 10), Sentence("guild_first", 40)).Fill()).Fill();
        var offers = Layers(items.Fill(), isFirstGuildContainer).Grow();
        var actions = Row(24, searchButton.Grow(), createButton.Grow(1.5f)).Height(124);
        noGuildContainer.With(Titled(listTitle).Height(72), offers, actions);

        var locked = Icon("guild", 260, 10).With(Icon("lock", 130, 6).Pin(.85f, .15f));
        lockedContainer.With(Titled(Heading("guilds", 50)).Height(72), Notice(locked, lockedLabel).Grow());

        // Hides all faces until the presenter has chosen one.
        ClearGuilds();
        var margins = new Edges(32, topMargin, 32, 224);
        return Layers(chatContainer.Fill(margins), noGuildContainer.Fill(margins), lockedContainer.Fill(margins));
    }

    protected override void Created()
    {
        // The lambdas read the events at each click, so the presenter can subscribe and
        // unsubscribe while the buttons stay wired.
        createButton.Clicked += () => onCreateGuild?.Invoke();
        searchButton.Clicked += () => onSearchGuild?.Invoke();
        guildButton.Clicked += () => onShowGuild?.Invoke();
        matchButton.Clicked += () => onStartMatch?.Invoke();
        messageButton.Clicked += chatInput.Open;
        chatInput.Submitted += text => onSendChatMessage?.Invoke(text);
    }

    /// <summary>For the shadows at the edges of the main window.</summary>
    void ReportScroll()
    {
        // Height is passed as a function and so measured anew when asked. It is 0 while the chat
        // is hidden, which leaves the other faces without a scroll range.
        overrideEffects.SetOverrideHeight(Height);
        // Turns the normalized position, 1 at the top, into a distance from the top: with a height
        // of 2000 and Y at .25 it is 1500.
        overrideEffects.SetOverridePosition(() => Height() * (1 - chat.Scroll.NormalizedPosition.Y));
        chat.Scroll.Changed += overrideEffects.UpdateScroll;

        float Height() => chatContainer.Object.Active ? chat.Scroll.Content.Size.Y : 0;
    }

    static Stack Notice(Image picture, Text sentence) =>
        Layers(Shine(420).Pin(.5f, .6f), picture.Pin(.5f, .6f), sentence.Width(760).Pin(.5f, .6f, 0, -330));

    /// <summary>A face that stays is not touched: the player may be writing on it.</summary>
    void ShowFace(Stack? shown, long guild = GuildData.None)
    {
        Stack[] faces = [chatContainer, noGuildContainer, lockedContainer];
        // A null face matches none, so all are hidden.
        foreach (var face in faces) face.Object.Active = face == shown;
        // From guild 7 to guild 7 the chat stays. From guild 7 to the recommended guilds the id
        // becomes None and the chat is emptied, so a return to guild 7 fills it again.
        if (guild == currentGuild) return;
        currentGuild = guild;
        chat.Clear();
        overrideEffects.UpdateScroll();
    }

    async Task<GuildsBaseChatMessageView?> Add(GuildChatMessageModel message, bool isNew, CancellationToken token)
    {
        // The factory may give no view for a message; then nothing is added.
        if (await guildChatMessageFactory.Create(message, chat.Messages, token) is not { } view) return null;
        // Handlers get the message as it was when added, even after UpdateMessage. The presenter
        // uses its Id and Sender, which RewriteMsg does not change.
        view.onMessageAction += () => onMatchMessageClick?.Invoke(message);
        chat.Add(message.Id, view, isNew);
        return view;
    }
}
