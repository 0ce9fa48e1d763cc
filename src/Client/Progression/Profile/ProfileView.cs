/*
 * Shows a player's name, level, rating, league, guild, decks, nexus and landscapes, with the name
 * editable on one's own profile. ProfilePresenter awaits ApplyProfile, which gathers the data and
 * fills the widgets, and then shows the window, where OnShow fits the height to the content.
 * Created must have run first, as it makes the grayscaler that ApplyProfile uses. Choices of a
 * landscape go out through onBiomeSelected, while a new nickname goes straight to UserController.
 */
using Engine;
using Halden.App;
using Halden.Cards.Properties;
using Halden.Combat.Biomes;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Profile;
using Halden.Guilds;
using Halden.Net;
using Halden.Progression.Leagues;
using Halden.Services.Localization;
using Halden.Ui.Components;
using Halden.Ui.Hint;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.Profile;

/// <summary>Who a player is, his last decks, his nexus and his landscapes.</summary>
[Template("profile")]
public sealed class ProfileView : Popup
{
    /// <summary>
    /// The greatest height of the scrolled part; longer content scrolls.
    /// </summary>
    const float longestScroll = 1130;

    [ZInject] readonly BiomeService biomeService = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly GuildController guildController = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly LeagueService leagueService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly ProfileFactory profileFactory = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly UserController userController = null!;
    readonly TextBox nickNameInputField = new();
    readonly KitButton nickNameButton = new(Tone.Slate, Icon("edit", 42)), closeButton = Close();
    readonly Text characterLevel = Label("", 44), characterRating = Label("", 44), characterLeagueName = Label("", 38);
    readonly Text characterGuild = Caption("", 30);
    readonly Image characterLeagueIcon = new() { CatchesTaps = false }, topShadow = EndShadow(atTop: true), botShadow = EndShadow(atTop: false);
    readonly ProfileDeckWidget pvpProfileDeckView = new("profile_deck_duels"), pveProfileDeckView = new("profile_deck_survival");
    readonly CardPropertyView[] propertyViews = [new(), new(), new(), new()];
    readonly Grid biomesContainer = Grid(2, 16, 16);
    readonly Stack sections = Column(28), scrollContainer = Layers();
    readonly ScrollView mainScroll;
    readonly ProfileScrollBar scrollBar;
    readonly List<ProfileBiomeView> biomeViews = [];
    Grayscaler leagueGrayScaler = null!;
    UserProfileModel? profileModel;

    public ProfileView()
    {
        // The order matters: the scroll view wraps the sections, and the bar needs the finished
        // scroll view.
        mainScroll = new(sections);
        scrollBar = new(mainScroll);
    }

    public event Action<BiomeModel>? onBiomeSelected;

    public override Button? EscapeButton => closeButton;
    protected override float Width => 1000;

    /// <summary>
    /// False until ApplyProfile has stored a model.
    /// </summary>
    bool IsSelf => profileModel?.UserId == userController.UserId;
    TextField Nickname => nickNameInputField.Field;

    /// <summary>Asks the server for the player's statistics, which it also writes into the model.</summary>
    public async Task ApplyProfile(UserProfileModel model, CancellationToken token)
    {
        token = this.GetTokenWithDestroy(token);
        // Awaited before the widgets change, so a failed request leaves them as they were.
        model.UserStat = await RequestStat(model.UserId, token);
        // Has to precede the lines below, because IsSelf reads this field.
        profileModel = model;
        // Not awaited: the window need not wait for the guild, whose name appears when it arrives.
        ShowGuild(model.UserId, token).Forget();
        Nickname.Value = model.Nickname;
        Nickname.IsReadOnly = !IsSelf;
        Nickname.CatchesTaps = IsSelf;
        nickNameButton.Object.Active = IsSelf;
        characterLevel.Value = $"{model.Level}";
        characterRating.Value = $"{model.Rating}";

        pvpProfileDeckView.Bind(model.LastDeckPvP, null, IsSelf);
        // The survival deck must be complete. A missing deck, an empty one or one with a single
        // empty place hides the section.
        bool hasSurvivalDeck = model.LastDeckPvE is { Length: > 0 } && !model.LastDeckPvE.Any(CardId.IsNullOrEmpty);
        if (hasSurvivalDeck) pveProfileDeckView.Bind(model.LastDeckPvE, model.UserStat, IsSelf);
        // Set in both cases, so a section hidden for one profile returns for the next.
        pveProfileDeckView.Object.Active = hasSurvivalDeck;

        // An unknown league ends the filling with an exception, upon which the presenter closes
        // the window.
        var league = leagueService.GetLeague(model.LeagueId) ?? throw new InvalidDataException($"League not found: {model.LeagueId}");
        characterLeagueName.Value = localizationService.LocalizedOrKey(league.Name);
        leagueGrayScaler.SetGrayscaleMode(true, true);
        characterLeagueIcon.Sprite = await Assetry.LoadAssetAsync<Sprite>(league.Icon, token);
        await FillingNexusProperties(model, token);
        await ApplyBiomes(biomeService.GetBiomes(model), token);
    }

    /// <summary>The nexus at the level of the profile's owner.</summary>
    public Task FillingNexusProperties(UserProfileModel model, CancellationToken token)
    {
        var properties = cardService.GetNexusCard()!.PropertyBlock.properties.OfType<DefaultEntityProperty>().ToArray();
        // There are four rows. With three properties the fourth is hidden, and with five the last
        // is left out, since Zip stops at the shorter list.
        foreach (var (index, row) in propertyViews.Index()) row.Object.Active = index < properties.Length;
        return Task.WhenAll(propertyViews.Zip(properties,
            (row, property) => row.ApplyProperty(property, model.Level, CardPropertyShowTypeEnum.Default, token)));
    }

    public async Task ApplyBiomes(IEnumerable<BiomeModel> biomes, CancellationToken token)
    {
        // The old entries go before the new ones are awaited, so the list is empty in between.
        foreach (var entry in biomeViews) entry.Object.Destroy();
        biomeViews.Clear();
        var entries = await Task.WhenAll(biomes.Select(biome => profileFactory.CreateBiomeView(biome, biomesContainer.Object, token)));
        // The views are created side by side, and their ratings are known once they are complete,
        // so sorting comes last. Ratings of 800, 0 and 400 end up as 0, 400, 800.
        foreach (var entry in entries.OrderBy(entry => entry.ReqRating))
        {
            entry.onClick += OnBiomeClick;
            // The count before adding is the next free place: 0, then 1, then 2. It moves the view
            // from its place of creation to its sorted one.
            entry.Object.Index = biomeViews.Count;
            biomeViews.Add(entry);
        }
    }

    /// <summary>A name of blanks only is none, and one that others could not read is refused: the old one comes back.</summary>
    public void OnNickNameEndEdit(string text)
    {
        if (!IsSelf) return;
        string name = text.Trim();
        // An unchanged name is not sent.
        if (name != "" && name != userController.Nickname)
        {
            if (PublicName.FindFault(name) is { } fault) hintPresenter.Say(fault, HintTypeEnum.Bad);
            else userController.SetNickname(name);
        }
        // Reads the name back from the controller, so the field shows what is in force whether the
        // edit was taken, refused or empty.
        Nickname.Value = userController.Nickname;
    }

    public void OnEditNickNameClick() => Nickname.Activate();

    public void OnScrollChanged()
    {
        // The spare unit absorbs rounding: content of 1130.5 in a view of 1130 does not count as
        // scrolling.
        bool scrolls = sections.Rect.Size.Y > mainScroll.Rect.Size.Y + 1;
        float y = mainScroll.NormalizedPosition.Y;
        scrollBar.Object.Active = scrolls;
        // A shadow marks hidden content at its end and goes away near that end. At a position of
        // .05 the bottom shadow is off and the top one on.
        botShadow.Object.Active = scrolls && y > .1f;
        topShadow.Object.Active = scrolls && y < .9f;
    }

    /// <summary>
    /// Passed on unfiltered; the presenter decides whether the landscape may be chosen.
    /// </summary>
    public void OnBiomeClick(BiomeModel biome) => onBiomeSelected?.Invoke(biome);

    /// <summary>The window is only as high as what it has to show.</summary>
    public override void OnShow()
    {
        // Content that wishes for 900 gets 900; at 1500 it gets 1130 and scrolls.
        scrollContainer.Height(Math.Min(longestScroll, sections.Rect.Wish(1)));
        // OnScrollChanged compares sizes, so the new height must be laid out before it is called.
        Rect.LayoutNow();
        OnScrollChanged();
    }

    protected override Component Content()
    {
        Nickname.MaxLength = UserController.LongestNickname;
        var title = TitleBar(Heading("profile_title"));
        var name = Row(20, Level(characterLevel, 100), nickNameInputField.Grow(), nickNameButton.Size(88, 88)).Pad(8, 0, 0, 0);
        var standing = Column(-2, Row(0, characterLeagueName, Space()), Row(8, Icon("guild", 32, 0), characterGuild, Space()));
        var league = Row(16, characterLeagueIcon.Size(96, 96), standing.Grow(), Icon("trophy", 48), characterRating)
            .Pad(14, 0, 28, 0).On(RowPlate()).Height(120);
        var nexus = Row(24, Illustration("art/nexus", 200), Column(10, propertyViews).Grow());
        sections.Pad(10, 4, 10, 8).With(
            pvpProfileDeckView,
            pveProfileDeckView,
            Column(0, Header(Label("profile_castle", 36)), nexus),
            Column(16, Header(Label("profile_biomes", 36)), biomesContainer));
        var bar = Row(0, Space(), scrollBar).Fill(new Edges(0, 0, -36, 0));
        // The cards' mana drops overhang, so the list is cut a little beside the content.
        var sides = new Edges(-10, 0, -10, 0);
        // The shadows come after the list and share its edges, so that they lie over its ends.
        scrollContainer.With(mainScroll.Fill(sides), Layers(topShadow, botShadow).Fill(sides), bar);
        return Column(24, title, name, league, scrollContainer, closeButton);
    }

    protected override void Created()
    {
        leagueGrayScaler = Object.Add(new Grayscaler(characterLeagueIcon, characterLeagueName));
        // The button closes the window through ProfileButton, so it has no click handler here.
        closeButton.Object.Add(new ProfileButton(close: true));
        nickNameButton.Clicked += OnEditNickNameClick;
        // A cancelled edit is passed as an empty name, which takes the path that restores the old
        // one.
        Nickname.Ended += isCancelled => OnNickNameEndEdit(isCancelled ? "" : Nickname.Value);
        mainScroll.Changed += OnScrollChanged;
    }

    async Task ShowGuild(PlayerId id, CancellationToken token)
    {
        var guild = await guildController.GetUserGuild(id, token);
        characterGuild.Value = guild == null ? localizationService.LocalizedOrKey("guild_none") : Markup.Plain(guild.Name);
    }

    async Task<UserStat> RequestStat(PlayerId id, CancellationToken token)
    {
        var reply = await commandServer.SendCommandAndWait<OnUserStatCommand>(new RequestUserStatCommand { userIds = [id] }, token);
        // The entry is picked by its id, not by its position. A missing reply and a reply without
        // this player both throw.
        return reply?.data.FirstOrDefault(stat => stat.userId == id) ?? throw new InvalidDataException($"There are no statistics of player {id}");
    }
}
