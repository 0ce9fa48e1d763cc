/*
 * Sends the player's guild wishes to the server and mirrors the outcome into GuildService. A wish
 * goes through requests.Commit, and only when that yields true is the guild asked for again and
 * stored by SetGuild, which then triggers OnUserGuildUpdated; nothing is guessed locally from the
 * wish itself. Pushes and events lead to the same loading methods, but run on requests.Connection,
 * as they have no caller with a token. Initialize and Dispose must stay mirror images, and they
 * also wire up the handlers for chat and matches.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Guilds.Commands;
using Halden.Match;
using Halden.Net;
using Quillfen.Stratum.Events;

namespace Halden.Guilds;

/// <summary>Turns the player's wishes about guilds into commands, and keeps <see cref="GuildService"/> up to date.</summary>
public sealed partial class GuildController : IService, IInitializable, IDisposable
{
    [ZInject] readonly CommandErrorHandler errors = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    /// <summary>
    /// Commit tells whether a wish was granted, Ask brings a typed reply, and Connection is the
    /// token for work that no caller awaits.
    /// </summary>
    [ZInject] readonly GuildRequests requests = null!;
    [ZInject] readonly GuildService guildService = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly UserController userController = null!;

    public void Initialize()
    {
        commandServer.RegisterHandler<OnCreateGuildCommand>(OnCreateGuildCommand);
        commandServer.RegisterHandler<OnReceiveChatMessageCommand>(OnReceiveChatMessageCommand);
        commandServer.RegisterHandler<OnGuildMatchCanceledCommand>(OnGuildMatchCanceledCommand);
        eventDispatcher.Subscribe<OnUserUpdated>(OnUserUpdated);
        eventDispatcher.Subscribe<OnSyncCompleted>(OnSyncCompleted);
        eventDispatcher.Subscribe<OnOpponentFound>(OnOpponentFound);
        eventDispatcher.Subscribe<OnRestart>(StopWaiting);
        errors.Received += OnRefusal;
    }

    /// <summary>
    /// Takes back each registration of Initialize, so a handler added there needs its counterpart
    /// here. The closing StopWaiting cancels the running patience timer of a joined match, which
    /// would otherwise call GiveUp later.
    /// </summary>
    public void Dispose()
    {
        commandServer.UnregisterHandler<OnCreateGuildCommand>(OnCreateGuildCommand);
        commandServer.UnregisterHandler<OnReceiveChatMessageCommand>(OnReceiveChatMessageCommand);
        commandServer.UnregisterHandler<OnGuildMatchCanceledCommand>(OnGuildMatchCanceledCommand);
        eventDispatcher.Unsubscribe<OnUserUpdated>(OnUserUpdated);
        eventDispatcher.Unsubscribe<OnSyncCompleted>(OnSyncCompleted);
        eventDispatcher.Unsubscribe<OnOpponentFound>(OnOpponentFound);
        eventDispatcher.Unsubscribe<OnRestart>(StopWaiting);
        errors.Received -= OnRefusal;
        StopWaiting();
    }

    /// <summary>Runs on the new connection of a restart; the old one may have brought messages until then.</summary>
    public Task LoadService(CancellationToken token)
    {
        requests.BeginConnection();
        ClearChat();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Clears the chat itself, because SetGuild does so only when it replaces a former guild, and a
    /// joining player may have none stored. A refused wish leaves chat and guild as they were.
    /// </summary>
    public async Task JoinGuild(long guildId, CancellationToken token)
    {
        var wish = new JoinGuildCommand { guildId = guildId };
        if (!await requests.Commit(wish, "Failed to join guild: Transaction failed", token)) return;
        ClearChat();
        await SetGuild(guildId, token);
    }

    public async Task LeaveGuild(CancellationToken token)
    {
        // Read before the wish is sent: during the await an update may already replace the stored
        // guild, and Forget needs the id of the one that was left. Without a guild it is None.
        long guildId = guildService.GetUserGuild()?.Id ?? GuildData.None;
        if (await requests.Commit(new LeaveGuildCommand(), "Failed to leave guild: Transaction failed", token))
            await Forget(guildId, token);
    }

    /// <summary>
    /// Takes the same way as leaving, through Forget, but with the id given by the caller.
    /// </summary>
    public async Task DeleteGuild(long guildId, CancellationToken token)
    {
        var wish = new DeleteGuildCommand { guildId = guildId };
        if (await requests.Commit(wish, "Failed to delete guild: Transaction failed", token)) await Forget(guildId, token);
    }

    /// <summary>
    /// The player's own guild is loaded anew afterwards, so that its number of members is current.
    /// </summary>
    public async Task KickUserFromGuild(PlayerId userId, CancellationToken token)
    {
        var wish = new KickFromGuildCommand { userId = userId };
        if (await requests.Commit(wish, "Failed to kick user from guild: Transaction failed", token)) await UpdateGuild(token);
    }

    public async Task SetGuildOwner(PlayerId userId, CancellationToken token)
    {
        var wish = new SetGuildOwnerCommand { userId = userId };
        if (await requests.Commit(wish, "Failed to set guild owner: Transaction failed", token)) await UpdateGuild(token);
    }

    /// <summary>
    /// Changes the guild on the server, unlike the overload without an id, which only loads.
    /// </summary>
    public async Task UpdateGuild(long guildId, string newName, int minRating, CancellationToken token)
    {
        var wish = new UpdateGuildCommand { guildId = guildId, newName = newName, minRating = minRating };
        if (await requests.Commit(wish, "Failed to update guild: Transaction failed", token)) await SetGuild(guildId, token);
    }

    /// <summary>Loads the player's own guild anew.</summary>
    public Task UpdateGuild(CancellationToken token) => SetGuild(GuildData.None, token);

    /// <summary>
    /// With None as the id, the server is asked for the guild of the player. The chat is cleared
    /// only if a stored guild gives way to another or to none: from 7 to 7 it stays, from 7 to null
    /// it goes, and from null to 7 it is not touched here.
    /// </summary>
    public async Task SetGuild(long guildId, CancellationToken token)
    {
        var guild = await GetGuild(guildId, userController.UserId, token);
        if (guildService.GetUserGuild() is { } former && former.Id != guild?.Id) ClearChat();
        guildService.SetUserGuild(guild);
        eventDispatcher.Trigger<OnUserGuildUpdated>();
    }

    /// <summary>Null for a player without a guild.</summary>
    public Task<GuildModel?> GetUserGuild(PlayerId userId, CancellationToken token) => GetGuild(GuildData.None, userId, token);

    /// <summary>The highest rating first.</summary>
    public async Task<ListGuildUserModel[]> GetUsers(long guildId, CancellationToken token)
    {
        // Positions are counted after sorting, and the sort is stable: ratings 900, 1200, 900 give
        // the second user position 1, the first 2 and the third 3, so equal ratings don't share a
        // position.
        var reply = await requests.Ask<OnGetGuidUsersCommand>(new GetGuidUsersCommand { guildId = guildId }, token);
        var ranked = reply.users.OrderByDescending(user => user.rating);
        return [.. ranked.Select((user, index) => new ListGuildUserModel(user.userId, index + 1, user.memberType))];
    }

    public async Task<GuildModel[]> SearchGuilds(string text, CancellationToken token)
    {
        var reply = await requests.Ask<OnSearchGuildsCommand>(new SearchGuildsCommand { text = text }, token);
        return [.. reply.results.Select(data => new GuildModel(data))];
    }

    /// <param name="silent">Without <see cref="OnUserGuildUpdated"/>.</param>
    public async Task UpdateRecommendedGuilds(bool silent, CancellationToken token)
    {
        // The old list stays in place until the reply is there, and is then replaced as a whole.
        var reply = await requests.Ask<OnGetRecommendedGuildsCommand>(new GetRecommendedGuildsCommand(), token);
        guildService.SetRecommendedGuilds([.. reply.guilds.Select(data => new GuildModel(data))]);
        if (!silent) eventDispatcher.Trigger<OnUserGuildUpdated>();
    }

    /// <summary>Only when this guild is among them.</summary>
    public async Task UpdateRecommendedGuildsIfRequired(long guildId, bool silent, CancellationToken token)
    {
        if (guildService.GetRecommendedGuilds().Any(guild => guild.Id == guildId)) await UpdateRecommendedGuilds(silent, token);
    }

    async Task<GuildModel?> GetGuild(long guildId, PlayerId userId, CancellationToken token)
    {
        // A prepared scene (--scene) is connected to no server.
        if (!commandServer.TryGetBackId(BackEnum.Guilds, out _)) return null;
        // Both ids are sent: GetUserGuild passes None with a user, to find the guild by its
        // member. A reply with None as its id means that there is no guild, and becomes null.
        var question = new GetGuildInfoCommand { guildId = guildId, userId = userId };
        var reply = await requests.Ask<OnGetGuildInfoCommand>(question, token);
        return reply.guildId == GuildData.None ? null : new(reply);
    }

    /// <summary>
    /// The recommended guilds are refreshed without being awaited, and silently, since SetGuild
    /// triggers OnUserGuildUpdated on this path. The returned task covers only the loading of the
    /// player's guild.
    /// </summary>
    Task Forget(long guildId, CancellationToken token)
    {
        ClearChat();
        UpdateRecommendedGuildsIfRequired(guildId, silent: true, token).Forget();
        return UpdateGuild(token);
    }

    /// <summary>
    /// The server pushes the new guild's id, so the guild is loaded here and not by whoever asked
    /// for its creation.
    /// </summary>
    void OnCreateGuildCommand(OnCreateGuildCommand push)
    {
        ClearChat();
        SetGuild(push.guildId, requests.Connection).Forget();
    }

    void OnUserUpdated() => UpdateGuild(requests.Connection).Forget();
    void OnSyncCompleted() => UpdateRecommendedGuilds(silent: false, requests.Connection).Forget();
}
