/*
 * Loads a guild's members, shows them in the view, and turns the view's events into guild commands
 * or other windows. LoadAndShowWindow fills the two fields that OnShow hands to the view, so the
 * window has to be opened through the overload that takes a guild. Harmless choices close the
 * window and act at once through CloseFor; leaving, dismissing and promoting first pass through
 * Confirm.
 */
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
    /// <summary>
    /// Null until the first LoadAndShowWindow with a guild; the handlers read it only after that.
    /// </summary>
    GuildModel currentGuild = null!;
    ListGuildUserModel[] currentUsers = [];

    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    public override UILayerEnum Layer => UILayerEnum.Popups;
    protected override string Key => settings.guildPopup;

    public async Task LoadAndShowWindow(GuildModel guild, CancellationToken token)
    {
        // The request is started once, shown as a throbber while it runs, and then awaited again
        // for its result. The fields are set only after it succeeds and before the window loads,
        // since OnShow reads them.
        var asking = guildController.GetUsers(guild.Id, token);
        await guiController.ShowThrobber(asking);
        currentUsers = await asking;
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

    /// <summary>
    /// Removes what OnShow added. A handler left out here would be attached twice when the same
    /// view is shown again, and one click would act twice.
    /// </summary>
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

    void OnLeave()
    {
        string question = $"{Say("guild_leave_desc")}\n{GuildTexts.Name(currentGuild.Name)}?";
        // The only member dissolves the guild by leaving, so the warning about that is put on a
        // line above the usual question. The command is LeaveGuild in both cases.
        bool isLast = currentUsers.Length == 1;
        if (isLast) question = $"{Say("guild_dissolve_desc")}\n{question}";
        Confirm("guild_leave_title", question, "guild_btn_leave", StyleEnum.Red, guildController.LeaveGuild);
    }

    void OnKickUser(UserProfileModel user) => Confirm(
        "guild_dismiss_title", $"{Say("guild_dismiss_desc")}\n{GuildTexts.Name(user.Nickname)}?",
        "guild_btn_dismiss", StyleEnum.Red, token => guildController.KickUserFromGuild(user.UserId, token));

    void OnUpUser(UserProfileModel user) => Confirm(
        "guild_up_to_lead_title", $"{Say("guild_up_to_lead_desc")} {GuildTexts.Name(user.Nickname)}?",
        "guild_btn_up_to_lead", StyleEnum.Blue, token => guildController.SetGuildOwner(user.UserId, token));

    /// <summary>Backing out of the question shows this window again.</summary>
    void Confirm(string titleKey, string question, string answerKey, StyleEnum style, Func<CancellationToken, Task> action)
    {
        // Hidden and not closed, so that ShowWindow can bring it back if the player backs out. If
        // he agrees, CloseFor closes it for good and runs the action.
        HideWindow();
        confirmPopupPresenter
            .LoadAndShowWindow(Say(titleKey), question, Say(answerKey), style, () => CloseFor(action), ShowWindow, GetDisposeToken())
            .Forget();
    }

    string Say(string key) => localizationService.LocalizedOrKey(key);

    /// <summary>
    /// The action is started without being awaited, after the window has closed, so its result
    /// can't be shown here.
    /// </summary>
    void CloseFor(Func<CancellationToken, Task> action)
    {
        CloseWindow();
        action(GetDisposeToken()).Forget();
    }
}
