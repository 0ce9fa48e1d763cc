/*
 * Lets the owner rename, dissolve or leave the settings of his guild. LoadAndShowWindow keeps the
 * guild, OnShow fills the view from it and subscribes, and each handler closes or hides the window
 * before it passes the work on to the guild controller or another popup.
 */
using Engine;
using Halden.Data;
using Halden.Guilds.GuildPopup;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.ConfirmPopup;

namespace Halden.Guilds.EditGuildPopup;

/// <summary>The owner's settings of his guild.</summary>
public sealed class EditGuildPopupPresenter : BasePresenter<EditGuildPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly ConfirmPopupPresenter confirmPopupPresenter = null!;
    [ZInject] readonly GuildController guildController = null!;
    [ZInject] readonly GuildPopupPresenter guildPopupPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    /// <summary>
    /// Null until the overload with a guild has been called, so the window must be opened through
    /// that one.
    /// </summary>
    GuildModel currentGuild = null!;

    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    public override UILayerEnum Layer => UILayerEnum.Popups;
    protected override string Key => settings.editGuildPopup;

    public Task LoadAndShowWindow(GuildModel guild, CancellationToken token)
    {
        // Stored before the loading begins, because OnShow reads it.
        currentGuild = guild;
        return LoadAndShowWindow(token);
    }

    protected override void OnShow()
    {
        // The empty price counts as free, so the view shows its plain button, here with the
        // caption for saving.
        view!.ApplyGuild(currentGuild, []);
        view.onGuildCreate += OnSave;
        view.onGuildDelete += OnGuildDelete;
        view.onBack += OnBack;
    }

    protected override void OnHide()
    {
        view!.onGuildCreate -= OnSave;
        view.onGuildDelete -= OnGuildDelete;
        view.onBack -= OnBack;
    }

    /// <summary>
    /// The price comes with the inherited event and has no meaning for a guild that exists.
    /// </summary>
    void OnSave(string name, int rating, PriceModel _)
    {
        CloseWindow();
        guildController.UpdateGuild(currentGuild.Id, name, rating, GetDisposeToken()).Forget();
    }

    void OnGuildDelete()
    {
        // Hidden and not closed: ShowWindow goes along as a callback, so the settings can come
        // back from the question. Dissolve closes them for good.
        HideWindow();
        confirmPopupPresenter.LoadAndShowWindow(
            localizationService.LocalizedOrKey("guild_dissolve_title"),
            localizationService.LocalizedOrKey("guild_dissolve_desc"),
            localizationService.LocalizedOrKey("guild_btn_dissolve"),
            ConfirmPopupView.StyleEnum.Red, Dissolve, ShowWindow, GetDisposeToken()).Forget();
    }

    void Dissolve()
    {
        CloseWindow();
        guildController.DeleteGuild(currentGuild.Id, GetDisposeToken()).Forget();
    }

    void OnBack()
    {
        // Closes the settings first and then opens the guild's own popup with the same guild.
        CloseWindow();
        guildPopupPresenter.LoadAndShowWindow(currentGuild, GetDisposeToken()).Forget();
    }
}
