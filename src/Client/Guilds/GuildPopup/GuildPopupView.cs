/*
 * Shows a guild's facts and member rows, and offers the buttons that fit the player's role in it.
 * ApplyGuild is the entry: it stores the guild, finds the player's role among the users, sets the
 * buttons, and loads emblem and rows side by side. A click on a row opens one shared menu for that
 * member, whose choice is raised as an event with his profile. The view sends no commands itself;
 * it only raises events.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Guilds.List;
using Halden.Services.Localization;
using Halden.Ui.Components;
using Halden.Ui.Hint;
using Halden.Ui.Kit;
using Halden.Ui.Pools;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.GuildPopup;

[Template("guild_popup")]
public sealed class GuildPopupView : Popup, IClickable
{
    /// <summary>
    /// The list is sized by its members between 408 and 867: three would need 306 and get 408, six
    /// get 612, and ten would need 1020 but get 867 and scroll.
    /// </summary>
    const float rowPitch = 102, shortestList = 4 * rowPitch, longestList = 8.5f * rowPitch;

    [ZInject] readonly GuildService guildService = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PlayerListItemViewPool itemPool = null!;
    [ZInject] readonly UserController userController = null!;

    readonly GuildEmblem guildIcon = new(148);
    readonly Text guildNameLabel = Heading(), guildMembersLabel = Caption("", 32), guildAvgRatingLabel = Caption("", 32);
    readonly Text selectedUserLabel = Label("", 32);
    readonly KitButton
        closeButton = Close(),
        leaveButton = new(Tone.Red, Icon("leave", 48)),
        settingsButton = new(Tone.Blue, Icon("settings", 48)),
        miniSearchButton = new(Tone.Slate, Icon("search", 48)),
        joinButton = new(Tone.Yellow, "guild_btn_join"),
        bigSearchButton = new(Tone.Blue, Icon("search", 52), Label(Tone.Blue, "guild_search_title")),
        popupProfileButton = new(Tone.Slate, "guild_btn_profile", 34),
        popupUpButton = new(Tone.Blue, "guild_btn_up_to_lead", 34),
        popupKickButton = new(Tone.Red, "guild_btn_dismiss", 34);
    readonly Stack itemsContainer = Column(10), listContainer = Layers(), bigButtonsNotch = Row(0), actionPopupContainer = Column(18);
    readonly BusySign itemsThrobber = new(140);
    readonly ScrollView itemsScroll;
    /// <summary>
    /// The rows now taken from itemPool, in the order shown; they have to be despawned before the
    /// list is cleared.
    /// </summary>
    readonly List<PlayerListItemView> itemViews = [];
    Grayscaler joinButtonGrayscaler = null!;
    GuildModel currentGuild = null!;
    /// <summary>
    /// The member whose menu is open; null while it is closed.
    /// </summary>
    UserProfileModel? currentSelectedUser;
    /// <summary>
    /// Set by ShowButtons and read when a row is clicked, to decide what the menu offers.
    /// </summary>
    bool isAdmin;

    public GuildPopupView() => itemsScroll = new(itemsContainer);

    public event Action? onSearch, onLeave, onJoin, onSettings;
    public event Action<UserProfileModel>? onKickUser, onUpUser, onUserProfile;

    public override Button? EscapeButton => closeButton;
    protected override float Width => 1000;

    /// <summary>The key of why the player can't join; null when he can.</summary>
    string? Obstacle =>
        currentGuild.IsFull ? "guild_join_full" : userController.Rating < currentGuild.AvgRating ? "guild_join_rating" : null;

    public Task ApplyGuild(GuildModel guild, ListGuildUserModel[] users, CancellationToken token)
    {
        // Comes first, because ShowButtons reads Obstacle, which looks at this guild.
        currentGuild = guild;
        guildNameLabel.Value = Markup.Plain(guild.Name);
        guildMembersLabel.Value = $"{localizationService.LocalizedOrKey("guild_members")} <size=123%>{GuildTexts.Members(guild)}</size>";
        guildAvgRatingLabel.Value = $"{localizationService.LocalizedOrKey("guild_average_rating")} {GuildTexts.Rating(guild)}";
        // No entry with the player's id gives null: he is not a member of this guild.
        ShowButtons(users.FirstOrDefault(user => user.UserId == userController.UserId)?.MemberType);
        listContainer.Height(Math.Clamp(users.Length * rowPitch, shortestList, longestList));
        token = this.GetTokenWithDestroy(token);
        return Task.WhenAll(LoadGuildIcon(guild.Icon, token), CreateUsers(users, token));
    }

    public Task LoadGuildIcon(string? icon, CancellationToken token) => guildIcon.Load(icon, token);

    public async Task CreateUsers(ListGuildUserModel[] users, CancellationToken token)
    {
        itemsThrobber.Object.Active = true;
        itemsContainer.Object.Active = false;
        var profiles = await userController.GetUserInfo([.. users.Select(user => user.UserId)], token);
        // The old rows go only after the profiles have come. Were they removed before the await,
        // two overlapping calls could both add their rows to the list.
        itemViews.ForEach(itemPool.Despawn);
        itemViews.Clear();
        itemsContainer.Object.Active = true;
        // Paired by place, so the profiles must come in the order of the ids asked for, with null
        // for a missing one.
        foreach (var (user, profile) in users.Zip(profiles))
        {
            // A user without a profile gets no row, but the others keep their positions: if the
            // second of three is missing, the rows have indexes 0 and 1 and show positions 1 and
            // 3.
            if (profile == null) continue;
            var row = itemPool.Spawn(itemsContainer.Object).Named($"member_{user.UserId}");
            // A row from the pool may have had another place before, so its order is set
            // explicitly.
            row.Object.Index = itemViews.Count;
            row.ApplyUser(user.Position, profile, user.MemberType);
            row.onClick += () => OnUserClick(row.Rect, profile);
            itemViews.Add(row);
        }
        itemsThrobber.Object.Active = false;
    }

    /// <summary>Opens the menu of a member at his row.</summary>
    public void OnUserClick(RectTransform row, UserProfileModel user)
    {
        currentSelectedUser = user;
        selectedUserLabel.Value = Markup.Plain(user.Nickname);
        // Only the owner may dismiss or promote, and not himself; the profile button is there for
        // everyone.
        bool canRule = isAdmin && user.UserId != userController.UserId;
        popupKickButton.Object.Active = canRule;
        popupUpButton.Object.Active = canRule;
        actionPopupContainer.Object.Active = true;
        var menu = actionPopupContainer.Rect;
        // Only the height follows the row; the horizontal place stays as pinned in Content.
        menu.Position = menu.Position with { Y = row.Position.Y };
    }

    /// <summary>
    /// A click that reaches the popup itself closes the menu.
    /// </summary>
    void IClickable.Click(Pointer pointer) => CloseMenu();

    protected override Component Content()
    {
        guildMembersLabel.Align = 0;
        guildAvgRatingLabel.Align = 0;
        // Must exist before ApplyGuild runs, as ShowButtons sets its mode.
        joinButtonGrayscaler = joinButton.Object.Add(new Grayscaler());
        var title = TitleBar(guildNameLabel);
        var facts = Column(4, guildMembersLabel, guildAvgRatingLabel).Pad(8, 0, 0, 0).Grow();
        var head = Row(20, guildIcon, facts, miniSearchButton.Size(100, 100), settingsButton.Size(100, 100), leaveButton.Size(100, 100));
        var bar = Row(0, Space(), new ScrollBar(itemsScroll)).Fill(new Edges(0, 0, -36, 0));
        actionPopupContainer
            .With(selectedUserLabel, popupProfileButton.Height(84), popupUpButton.Height(84), popupKickButton.Height(84))
            .Pad(22, 16, 22, 26).On(FieldPlate()).Width(360).Pin(1, .5f, -350);
        listContainer.With(itemsScroll.Fill(), bar, itemsThrobber.Pin(.5f, .5f));
        bigButtonsNotch.With(joinButton.Size(560, 124), bigSearchButton.Size(560, 124));
        return Column(28, title, head, listContainer, bigButtonsNotch, closeButton, actionPopupContainer);
    }

    /// <summary>
    /// The lambdas read the events at the moment of the click, so they reach handlers that the
    /// presenter attaches later, and do nothing when there are none.
    /// </summary>
    protected override void Created()
    {
        closeButton.Object.Add(new CloseViewButton());
        leaveButton.Clicked += () => onLeave?.Invoke();
        settingsButton.Clicked += () => onSettings?.Invoke();
        miniSearchButton.Clicked += () => onSearch?.Invoke();
        bigSearchButton.Clicked += () => onSearch?.Invoke();
        joinButton.Clicked += Join;
        popupKickButton.Clicked += () => Choose(onKickUser);
        popupUpButton.Clicked += () => Choose(onUpUser);
        popupProfileButton.Clicked += () => Choose(onUserProfile);
        // The menu was placed at the height of a row, and would stand beside the wrong one once
        // the list moves.
        itemsScroll.Changed += CloseMenu;
    }

    protected override void Enabled()
    {
        base.Enabled();
        CloseMenu();
    }

    /// <param name="role">The player's own; null in a guild of others.</param>
    void ShowButtons(GuildMemberTypeEnum? role)
    {
        // The owner gets leave, settings and the small search; a member gets leave and the big
        // search; a player without any guild gets join. One who looks at another guild while he
        // has his own gets none of these. A role of None is logged and gets no buttons either,
        // since isFree needs null.
        isAdmin = role == GuildMemberTypeEnum.Admin;
        bool isMember = role == GuildMemberTypeEnum.Member;
        bool isFree = role == null && guildService.GetUserGuild() == null;
        if (role != null && !isAdmin && !isMember) EngineConsole.LogError($"Unknown member type {role}");
        leaveButton.Object.Active = isAdmin || isMember;
        settingsButton.Object.Active = isAdmin;
        miniSearchButton.Object.Active = isAdmin;
        bigSearchButton.Object.Active = isMember;
        joinButton.Object.Active = isFree;
        bigButtonsNotch.Object.Active = isMember || isFree;
        // Gray only marks the button; a click still goes to Join, which tells the reason.
        joinButtonGrayscaler.SetGrayscaleMode(Obstacle != null);
    }

    /// <summary>
    /// Obstacle is worked out anew at the click, so a rating changed since the drawing counts. A
    /// full guild is named before a rating that is too low.
    /// </summary>
    void Join()
    {
        if (Obstacle is not { } obstacle) onJoin?.Invoke();
        else hintPresenter.Say(obstacle, HintTypeEnum.Neutral);
    }

    void Choose(Action<UserProfileModel>? action)
    {
        // Copied first, because CloseMenu sets the field to null. The menu is closed before the
        // handler runs, which may hide or close the whole popup.
        var user = currentSelectedUser;
        CloseMenu();
        if (user != null) action?.Invoke(user);
    }

    /// <summary>
    /// Clears the selection together with the menu, so that no later choice can fall on a member
    /// picked earlier.
    /// </summary>
    void CloseMenu()
    {
        currentSelectedUser = null;
        actionPopupContainer.Object.Active = false;
    }
}
