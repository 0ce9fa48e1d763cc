/*
 * Opens with the recommended guilds the service already has, then replaces them with the answer to
 * each search. It watches the player's guild while shown and closes once he is in a new one.
 */
using Engine;
using Halden.Ui;

namespace Halden.Guilds.SearchGuildPopup;

/// <summary>Lists the recommended guilds, and those that a search by name finds.</summary>
public sealed class SearchGuildPopupPresenter : BasePresenter<SearchGuildPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly GuildController guildController = null!;
    [ZInject] readonly GuildService guildService = null!;
    long? ownGuild;

    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    public override UILayerEnum Layer => UILayerEnum.Popups;
    protected override string Key => settings.searchGuildPopup;

    protected override void OnShow()
    {
        ownGuild = guildService.GetUserGuild()?.Id;
        eventDispatcher.Subscribe<OnUserGuildUpdated>(OnUserGuildUpdated);
        view!.onSearch += OnSearch;
        view.ApplyGuilds(guildService.GetRecommendedGuilds(), GetDisposeToken()).Forget();
    }

    protected override void OnHide()
    {
        eventDispatcher.Unsubscribe<OnUserGuildUpdated>(OnUserGuildUpdated);
        view!.onSearch -= OnSearch;
    }

    /// <summary>Closes the window when the player has joined a guild.</summary>
    void OnUserGuildUpdated()
    {
        long? guild = guildService.GetUserGuild()?.Id;
        // From none to 7 closes the window, and so does 7 to 9. Leaving 7 keeps it open, and
        // joining after that closes it.
        if (guild != null && guild != ownGuild) CloseWindow();
        ownGuild = guild;
    }

    void OnSearch(string text) => Search(text, view!).Forget();

    /// <summary>
    /// The view is passed along because the window may have been closed, or opened anew, before the
    /// answer comes. Only the view still on show has its throbber hidden.
    /// </summary>
    async Task Search(string text, SearchGuildPopupView asking)
    {
        try
        {
            var token = asking.Object.Life;
            await asking.ApplyGuilds(await guildController.SearchGuilds(text, token), token);
        }
        finally
        {
            if (asking == view) asking.HideThrobber();
        }
    }
}
