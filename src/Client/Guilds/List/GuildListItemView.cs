/*
 * One row of a guild list, with emblem, name, member count and average rating. GuildList reuses
 * its rows, so ApplyGuild can run again for another guild and must overwrite each label as well as
 * the guild that a click opens.
 */
using Engine;
using Halden.App;
using Halden.Guilds.GuildPopup;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.List;

/// <summary>A guild in a list. A click opens its popup.</summary>
[Template("guild_list_item")]
public sealed class GuildListItemView : BaseView
{
    [ZInject] readonly GuildPopupPresenter guildPopupPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly GuildEmblem icon = new(104);
    readonly Text nameLabel = Label("", 40), membersLabel = Caption("", 30), avgRatingLabel = Label("", 36);
    GuildModel? currentGuild;

    public Task ApplyGuild(GuildModel model, CancellationToken token)
    {
        Object.Name = $"guild_{model.Id}";
        currentGuild = model;
        nameLabel.Value = Markup.Plain(model.Name);
        membersLabel.Value = $"{localizationService.LocalizedOrKey("guild_members")}: {GuildTexts.Members(model)}";
        avgRatingLabel.Value = GuiHelpers.ToNumberString(model.AvgRating);
        // The texts are set at once; only the emblem may take time. GuildList hides its rows
        // behind the busy sign until these tasks are done.
        return icon.Load(model.Icon, this.GetTokenWithDestroy(token));
    }

    protected override Component Build()
    {
        nameLabel.Align = 0;
        membersLabel.Align = 0;
        var names = Column(-2, nameLabel, membersLabel).Grow();
        return Row(14, icon, names.Pad(8, 0, 0, 0), Icon("trophy", 40), avgRatingLabel).Pad(14, 0, 28, 0).On(RowPlate()).Height(132);
    }

    protected override void Created() => Object.Add(new DefaultButton()).Clicked += Open;

    void Open()
    {
        // Null until the first ApplyGuild, so an earlier click does nothing.
        if (currentGuild != null) guildPopupPresenter.LoadAndShowWindow(currentGuild, Object.Life).Forget();
    }
}
