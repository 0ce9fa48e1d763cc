using Engine;
using Halden.Data.Profile;
using Halden.Guilds.EditGuildPopup;
using Halden.Guilds.SearchGuildPopup;
using Halden.Progression.Profile;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.ConfirmPopup;
using static Halden.Ui.ConfirmPopup.ConfirmPopupView;

namespace Halden.Guilds.GuildPopup;

/// <summary>One guild with its members, and what the player may do with it.</summary>
public sealed class GuildPopupPresenter : BasePresenter<GuildPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly ConfirmPopupPresenter confirmPopupPresenter = null!;
    [ZInject] readonly EditGuildPopupPresenter editGuildPopupPresenter = null!;
    [ZInject] readonly GuildController guildController = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly ProfilePresenter profilePresenter = null!;
    [ZInject] readonly SearchGuildPopupPresenter searchGuildPopupPresenter = null!;
    GuildModel currentGuild = null!;
    ListGuildUserModel[] currentUsers = [];

    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    public override UILayerEnum Layer => UILayerEnum.Popups;
    protected override string Key => settings.guildPopup;

    public async Task LoadAndShowWindow(GuildModel guild, CancellationToken token)
    {
        currentUsers = await guildController.GetUsers(guild.Id, token);
        currentGuild = guild;
        await LoadAndShowWindow(token);
    }

    protected override void OnShow()
    {
        view!.ApplyGuild(currentGuild, currentUsers, GetDisposeToken()).Forget();
        view.onSearch += OnSearch;
        view.onJoin += OnJoin;
        view.onSettings += OnSettings;
        view.onUserProfile += OnUserProfile;
        view.onLeave += OnLeave;
        view.onKickUser += OnKickUser;
        view.onUpUser += OnUpUser;
    }

    protected override void OnHide()
    {
        view!.onSearch -= OnSearch;
        view.onJoin -= OnJoin;
        view.onSettings -= OnSettings;
        view.onUserProfile -= OnUserProfile;
        view.onLeave -= OnLeave;
        view.onKickUser -= OnKickUser;
        view.onUpUser -= OnUpUser;
    }

    void OnSearch() => CloseFor(searchGuildPopupPresenter.LoadAndShowWindow);
    void OnJoin() => CloseFor(token => guildController.JoinGuild(currentGuild.Id, token));
    void OnSettings() => CloseFor(token => editGuildPopupPresenter.LoadAndShowWindow(currentGuild, token));
    void OnUserProfile(UserProfileModel user) => CloseFor(token => profilePresenter.LoadAndShowWindow(user, token));

    void OnLeave() => Confirm("leave", "\n" + GuildTexts.Name(currentGuild.Name), StyleEnum.Red, guildController.LeaveGuild);

    void OnKickUser(UserProfileModel user) =>
        Confirm("dismiss", "\n" + GuildTexts.Name(user.Nickname), StyleEnum.Red,
            token => guildController.KickUserFromGuild(user.UserId, token));

    void OnUpUser(UserProfileModel user) =>
        Confirm("up_to_lead", " " + GuildTexts.Name(user.Nickname), StyleEnum.Blue,
            token => guildController.SetGuildOwner(user.UserId, token));

    /// <param name="topic">The part that the keys of title, question and answer have in common.</param>
    /// <param name="subject">Ends the question.</param>
    void Confirm(string topic, string subject, StyleEnum style, Func<CancellationToken, Task> action)
    {
        HideWindow();
        string title = localizationService.LocalizedOrKey($"guild_{topic}_title");
        string question = localizationService.LocalizedOrKey($"guild_{topic}_desc") + subject + "?";
        string answer = localizationService.LocalizedOrKey($"guild_btn_{topic}");
        confirmPopupPresenter
            .LoadAndShowWindow(title, question, answer, style, () => CloseFor(action), ShowWindow, GetDisposeToken())
            .Forget();
    }

    void CloseFor(Func<CancellationToken, Task> action)
    {
        CloseWindow();
        action(GetDisposeToken()).Forget();
    }
}
