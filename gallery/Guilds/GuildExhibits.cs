/*
 * Brings the guild page, its chat and its popups into the states that are to be pictured. The
 * exhibits prepare data through SampleGuilds and then open a popup through its presenter, or click
 * in it as a player would. Enter is the common start for those that need a guild of the player's
 * own; Recommended and First serve those without one. Some exhibits call others directly and go on
 * from the state these leave, so a change to one shows in the next.
 */
using Engine;
using Halden.Guilds;
using Halden.Guilds.CreateGuildPopup;
using Halden.Guilds.EditGuildPopup;
using Halden.Guilds.GuildMatchPopup;
using Halden.Guilds.GuildPopup;
using Halden.Guilds.Page;
using Halden.Guilds.SearchGuildPopup;
using Halden.Ui.ConfirmPopup;
using Halden.Ui.Views;
using static Halden.Guilds.GuildChatMessageTypeEnum;

namespace Gallery.Guilds;

static class GuildExhibits
{
    const GuildChatMessageTypeEnum Written = GuildChatMessageTypeEnum.Text;

    /// <summary>
    /// A rating of 120 takes the place of the 1240 that OpenPage has by default; no guild is
    /// founded.
    /// </summary>
    [Exhibit("guilds_locked")]
    static Task Locked(Scope scope) => new SampleGuilds(scope).OpenPage(rating: 120);

    [Exhibit("guilds_first")]
    static Task First(Scope scope) => new SampleGuilds(scope).OpenPage();

    [Exhibit("guilds_recommended")]
    static Task Recommended(Scope scope)
    {
        var sample = new SampleGuilds(scope);
        sample.FoundAll();
        return sample.OpenPage();
    }

    [Exhibit("guilds_chat", typeof(GuildsView), After = 2)]
    static async Task Chat(Scope scope)
    {
        var sample = await Enter(scope, asOwner: false);
        // Messages are posted from the oldest to the newest, from 90,000 seconds ago (25 hours) to
        // 42, so their ids rise with their times. Keep that order when adding one.
        sample.Post(Rename, 2, "Tin Captain", "Dawn Watch", 90_000);
        sample.Post(NewUser, sample.Self, "Mirabel", "", 7300);
        sample.Post(Written, 2, "Tin Captain", "Welcome! We meet most evenings. Bring a kettle, the wasps are bad this season.", 7100);
        sample.Post(Written, sample.Self, "Mirabel", "Thanks!", 640);
        sample.Post(ChangeOwner, 8, "Tin Captain", "", 500);
        sample.Post(RemoveUser, 5, "Jo", "", 400);
        sample.Post(Written, 6, "Bram", "Anybody up for a round?", 50);
        sample.Post(GuildChatMessageTypeEnum.Match, 6, "Bram", "key", 42);
    }

    [Exhibit("guilds_chat_typed", After = 2)]
    static async Task Typed(Scope scope)
    {
        var sample = await Enter(scope, asOwner: false);
        // Names and texts here hold markup, braces, a percent sign, quotes and several scripts, to
        // show what the chat makes of them.
        sample.Post(NewUser, 5, "<size=900>Bob", "", 70);
        sample.Post(Written, 5, "<size=900>Bob", "<color=red>red</color> {0} 100% \"quoted\" guild_none <br>", 60);
        sample.Post(Written, 3, "Часовщик", "Привет! Γειά σου! 你好 שלום עולם", 50);
        // A name of twenty wide letters and a text of 200 characters without a space test how the
        // lines wrap.
        sample.Post(Written, sample.Self, new('W', 20), string.Concat(Enumerable.Repeat("Toyshelves", 20)), 40);
    }

    [Exhibit("guild_popup_owner", After = 2)]
    static async Task Owner(Scope scope, GuildPopupPresenter popup)
    {
        var sample = await Enter(scope, asOwner: true);
        await popup.LoadAndShowWindow(sample.Own, default);
        // The wait runs on unscaled time and lets the popup settle before its content is searched
        // and clicked.
        await Wait.Seconds(.4, Timing.Unscaled);
        // ElementAt counts from zero, so this is the fourth item; it throws if the popup holds
        // fewer. Enter founds the guild with eleven members.
        popup.GetView()!.Object.GetBelow<PlayerListItemView>().ElementAt(3).Object.Get<Button>()!.Click();
    }

    /// <summary>
    /// Enter has to finish before Own is read, since the client knows the player's guild only after
    /// that.
    /// </summary>
    [Exhibit("guild_popup_member", typeof(GuildPopupView), After = 2)]
    static async Task Member(Scope scope, GuildPopupPresenter popup) =>
        await popup.LoadAndShowWindow((await Enter(scope, asOwner: false)).Own, default);

    [Exhibit("confirm_popup", typeof(ConfirmPopupView), After = 2)]
    static async Task Leave(Scope scope, GuildPopupPresenter popup)
    {
        // Called as a plain method, Member gets the same presenter, so its popup is the one that
        // is searched below.
        await Member(scope, popup);
        await Wait.Seconds(.4, Timing.Unscaled);
        popup.GetView()!.Object.Find("leaveButton")!.Get<Button>()!.Click();
    }

    [Exhibit("guild_popup_stranger", After = 2)]
    static async Task Stranger(Scope scope, GuildPopupPresenter popup, GuildService guilds)
    {
        await Recommended(scope);
        // The last but one of the recommended guilds; the index needs at least two, which FoundAll
        // provides for.
        await popup.LoadAndShowWindow(guilds.GetRecommendedGuilds()[^2], default);
    }

    [Exhibit("guild_create", typeof(CreateGuildPopupView))]
    static async Task Create(Scope scope, CreateGuildPopupPresenter popup)
    {
        await First(scope);
        await popup.LoadAndShowWindow(default);
    }

    [Exhibit("guild_edit", typeof(EditGuildPopupView), After = 2)]
    static async Task Edit(Scope scope, EditGuildPopupPresenter popup) =>
        await popup.LoadAndShowWindow((await Enter(scope, asOwner: true)).Own, default);

    [Exhibit("guild_search", typeof(SearchGuildPopupView))]
    static async Task Search(Scope scope, SearchGuildPopupPresenter popup)
    {
        await Recommended(scope);
        await popup.LoadAndShowWindow(default);
    }

    [Exhibit("guild_match", typeof(GuildMatchPopupView))]
    static Task MatchPopup(GuildMatchPopupPresenter popup) => popup.LoadAndShowWindow(default);

    /// <summary>
    /// Opens the page while the player has no guild, and only then lets him in. The returned sample
    /// must be used for later posts, because it counts the message ids.
    /// </summary>
    static async Task<SampleGuilds> Enter(Scope scope, bool asOwner)
    {
        var sample = new SampleGuilds(scope);
        await sample.OpenPage();
        await sample.Enter(asOwner);
        return sample;
    }
}
