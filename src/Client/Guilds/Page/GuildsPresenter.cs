/*
 * Joins the guild page to the guild service, the guild controller and the popups. While the page
 * is shown, the view's events become popups or requests, and events from the dispatcher come back
 * as changes to the view. OnShow starts this and OnHide ends it, with cts as the lifetime of the
 * work between them. OnUserGuildUpdated chooses the face of the page and is the one place that
 * sets currentGuild.
 */
using Engine;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Guilds.CreateGuildPopup;
using Halden.Guilds.GuildPopup;
using Halden.Guilds.SearchGuildPopup;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.ConfirmPopup;
using Halden.Ui.Main;

namespace Halden.Guilds.Page;

/// <summary>The page of the player's guild.</summary>
public sealed class GuildsPresenter : SimplePresenter<GuildsView>, IDefaultBindGlobal
{
    /// <summary>
    /// Seconds between an answer and the next request.
    /// </summary>
    const double recommendedLife = 3;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly ConfirmPopupPresenter confirmPopupPresenter = null!;
    [ZInject] readonly CreateGuildPopupPresenter createGuildPopupPresenter = null!;
    [ZInject] readonly GuildController guildController = null!;
    [ZInject] readonly GuildPopupPresenter guildPopupPresenter = null!;
    [ZInject] readonly GuildService guildService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly SearchGuildPopupPresenter searchGuildPopupPresenter = null!;
    [ZInject] readonly UserController userController = null!;
    /// <summary>
    /// Lives from OnShow to OnHide. Work that should stop when the page is hidden takes its token;
    /// the rest takes GetDisposeToken.
    /// </summary>
    CancellationTokenSource cts = new();
    GuildModel? currentGuild;
    /// <summary>
    /// Either flag disables the match button. They are kept apart so that the end of an invitation
    /// can't enable it while the player is still blocked.
    /// </summary>
    bool isBlockedByGuildMatch, isInviting;

    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.guilds;

    /// <summary>While the player waits for a friendly battle he can only chat.</summary>
    public void SetBlockByMatch(bool isBlocked)
    {
        isBlockedByGuildMatch = isBlocked;
        ShowMatchButton();
        view?.ToggleGuildButton(!isBlocked);
    }

    public void OnCreateGuild() => createGuildPopupPresenter.LoadAndShowWindow(GetDisposeToken()).Forget();
    public void OnSearchGuild() => searchGuildPopupPresenter.LoadAndShowWindow(GetDisposeToken()).Forget();

    public void OnShowGuild()
    {
        if (currentGuild != null && !isBlockedByGuildMatch) ShowGuild(cts.Token).Forget();
    }

    public void OnSendChatMessage(string text) => guildController.SendToChat(text, GetDisposeToken()).Forget();

    /// <summary>
    /// Nothing is sent here: the invitation goes out from the callback that the confirm popup is
    /// given.
    /// </summary>
    public void OnStartMatch() => confirmPopupPresenter.LoadAndShowWindow(
        localizationService.LocalizedOrKey("guild_friendly_battle_title"),
        localizationService.LocalizedOrKey("guild_friendly_battle_desc"),
        localizationService.LocalizedOrKey("guild_btn_friendly_battle"),
        ConfirmPopupView.StyleEnum.Yellow, () => SendFriendlyBattle().Forget(), null, GetDisposeToken()).Forget();

    /// <summary>The wait for an opponent begins when the invitation arrives in the chat.</summary>
    public async Task SendFriendlyBattle()
    {
        // Set before the request, so that the button is disabled while it runs. The finally block
        // releases it after a failure or a cancellation too.
        isInviting = true;
        ShowMatchButton();
        try
        {
            await guildController.CreateMatch(cts.Token);
        }
        finally
        {
            isInviting = false;
            ShowMatchButton(); // On his way into another match he does not wait for this one.
        }
    }

    public void OnMatchMsgAction(GuildChatMessageModel message)
    {
        // The sender decides what the one button on an invitation means: on his own the player
        // withdraws it, on another's he joins.
        if (message.Sender == userController.UserId) CancelFindMatch();
        else StartMatch(message.Id);
    }

    public void CancelFindMatch()
    {
        view!.ToggleMatchButton(true);
        guildController.CancelMatch();
    }

    public void StartMatch(long messageId)
    {
        // Without a match key the invitation leaves the view only; the service keeps its message.
        // The action is disabled only when JoinMatch returns true, so otherwise it can be pressed
        // again.
        if (guildController.GetMatchKey(messageId) == GuildController.NoMatch) view!.DeleteMessage(messageId);
        else if (guildController.JoinMatch(messageId)) view!.ToggleAction(messageId, false);
    }

    public void OnUserGuildUpdated()
    {
        // The guild is tested before the rating: with an unlock rating of 500, a member rated 480
        // still sees his chat. The messages are copied because the view awaits between them, and a
        // message arriving meanwhile would change the live collection during its enumeration.
        currentGuild = guildService.GetUserGuild();
        if (currentGuild != null) view!.ApplyUserGuild(currentGuild, [.. guildService.GetAllMessages()], cts.Token).Forget();
        else if (guildService.IsGuildsUnlocked()) view!.ApplyGuilds(guildService.GetRecommendedGuilds(), cts.Token).Forget();
        else view!.ApplyLocked();
    }

    public void OnGuildChatMessageReceived(OnGuildChatMessageReceived received)
    {
        // The service must hold the message before this event is triggered, since only the id
        // comes with it.
        var message = guildService.GetChatMessage(received.MessageId)!;
        // A message that comes before its guild has loaded is shown with the guild.
        if (currentGuild != null) view!.AddMessage(message, cts.Token).Forget();
        // The player's own invitation also returns as a chat message, and its id is the one to
        // wait on. The sound is for the messages of others, and only while the guild tab is open.
        bool isOwn = message.Sender == userController.UserId;
        if (isOwn && message.MessageType == GuildChatMessageTypeEnum.Match) guildController.AwaitOpponent(message.Id);
        if (!isOwn && mainPresenter.IsGuildTab) audioController.PlaySound(AudioConstant.message);
    }

    public void OnGuildChatMessageDelete(OnGuildChatMessageDelete deleted) => view!.DeleteMessage(deleted.MessageId);

    protected override void OnShow()
    {
        // Must come before the two calls below, which take its token. The page is drawn from the
        // current state first, as the events tell only of later changes.
        cts = CancellationTokenSource.CreateLinkedTokenSource(GetDisposeToken());
        OnUserGuildUpdated();
        KeepRecommendedFresh(cts.Token).Forget();
        view!.onCreateGuild += OnCreateGuild;
        view.onSearchGuild += OnSearchGuild;
        view.onShowGuild += OnShowGuild;
        view.onStartMatch += OnStartMatch;
        view.onSendChatMessage += OnSendChatMessage;
        view.onMatchMessageClick += OnMatchMsgAction;
        eventDispatcher.Subscribe<OnUserGuildUpdated>(OnUserGuildUpdated);
        eventDispatcher.Subscribe<OnGuildChatMessageReceived>(OnGuildChatMessageReceived);
        eventDispatcher.Subscribe<OnGuildChatMessageChanged>(OnGuildChatMessageChanged);
        eventDispatcher.Subscribe<OnGuildChatMessageDelete>(OnGuildChatMessageDelete);
        localizationService.Changed += OnLanguageChanged;
    }

    protected override void OnHide()
    {
        // Mirrors OnShow. A handler left here would run twice after the next show.
        view!.onCreateGuild -= OnCreateGuild;
        view.onSearchGuild -= OnSearchGuild;
        view.onShowGuild -= OnShowGuild;
        view.onStartMatch -= OnStartMatch;
        view.onSendChatMessage -= OnSendChatMessage;
        view.onMatchMessageClick -= OnMatchMsgAction;
        eventDispatcher.Unsubscribe<OnUserGuildUpdated>(OnUserGuildUpdated);
        eventDispatcher.Unsubscribe<OnGuildChatMessageReceived>(OnGuildChatMessageReceived);
        eventDispatcher.Unsubscribe<OnGuildChatMessageChanged>(OnGuildChatMessageChanged);
        eventDispatcher.Unsubscribe<OnGuildChatMessageDelete>(OnGuildChatMessageDelete);
        localizationService.Changed -= OnLanguageChanged;
        // Ends the refreshing of the list and the loading for the view. It does not reach work
        // that was started with GetDisposeToken, such as sending a chat message.
        cts.Cancel();
    }

    /// <summary>The end of an earlier invitation may come while the next one is on its way to the server.</summary>
    void ShowMatchButton() => view?.ToggleMatchButton(!isBlockedByGuildMatch && !isInviting);

    void OnLanguageChanged()
    {
        // The first call renews the labels but leaves messages that are already shown untouched,
        // so these are updated one by one.
        OnUserGuildUpdated();
        foreach (var message in guildService.GetAllMessages()) view!.UpdateMessage(message);
    }

    /// <summary>
    /// RewriteMsg stores the new text before it triggers the event, so the lookup finds the changed
    /// message.
    /// </summary>
    void OnGuildChatMessageChanged(OnGuildChatMessageChanged changed) =>
        view!.UpdateMessage(guildService.GetChatMessage(changed.MessageId)!);

    /// <summary>No push tells of a changed minimum rating, so the guild is loaded anew.</summary>
    async Task ShowGuild(CancellationToken token)
    {
        await guiController.ShowThrobber(guildController.UpdateGuild(token));
        // Read again after the wait, because an update that came meanwhile may have replaced the
        // guild or cleared it.
        if (currentGuild != null) await guildPopupPresenter.LoadAndShowWindow(currentGuild, token);
    }

    /// <summary>No push tells of a guild that was founded or has filled up, so the list is asked for while it is looked at.</summary>
    async Task KeepRecommendedFresh(CancellationToken token)
    {
        // The loop has no exit of its own: it ends when an awaited call throws, as on
        // cancellation.
        while (true)
        {
            await Wait.Until(() => mainPresenter.IsGuildTab && currentGuild == null && guildService.IsGuildsUnlocked(), token);
            await guildController.UpdateRecommendedGuilds(silent: false, token);
            // The pause begins after the answer: if that took 2 seconds, requests start at least 5
            // seconds apart.
            await Wait.Seconds(recommendedLife, Timing.Unscaled, token);
        }
    }
}
