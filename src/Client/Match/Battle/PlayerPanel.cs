/*
 * Shows a player's name, rating and guild on a plate in the colours of a side. Show fills the
 * texts at once, except that another player's guild has to be fetched and is filled in when the
 * answer comes.
 */
using Engine;
using Halden.Common;
using Halden.Guilds;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Battle;

/// <summary>Who fights on a side of a match.</summary>
/// <param name="end">Stands at the right end of the panel.</param>
public sealed class PlayerPanel(SideTone side, Component? end = null) : Widget
{
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GuildController guildController = null!;
    [ZInject] readonly GuildService guildService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    readonly Text nickname = Label("", 44), rating = Label("", 32), guild = Small("", side.Quiet, 30);

    public void Show(PlayerModel player)
    {
        nickname.Value = Markup.Plain(player.Nickname);
        rating.Value = GuiHelpers.ToNumberString(player.Rating);
        // For anyone but the local player this passes null, so the panel reads "guild_none" until
        // FindGuild replaces it. The local player's guild comes straight from guildService and
        // needs no request.
        ShowGuild(player.PlayerId == gameService.PlayerId ? guildService.GetUserGuild() : null);
        if (player.PlayerId != gameService.PlayerId) FindGuild(player.PlayerId).Forget();
    }

    protected override Component Build()
    {
        // The trailing Space takes up the spare width, which keeps rating and guild together at
        // the left.
        var facts = Row(24, Row(8, Icon("trophy", 34), rating), Row(6, Icon("guild", 34), guild), Space());
        return Row(24,
            Node(98, side.Node, side.Node).With(Icon("player", 54, 0).Pin(.5f, .5f)),
            Column(8, Row(0, nickname, Space()), facts).Grow(),
            end ?? Row(0))
            .Pad(30, 0, 24, 0).On(SidePlate(side)).Height(140);
    }

    /// <summary>
    /// Object.Life ties the request to the panel's own lifetime.
    /// </summary>
    async Task FindGuild(PlayerId player) => ShowGuild(await guildController.GetUserGuild(player, Object.Life));
    void ShowGuild(GuildModel? model) => guild.Value = model == null ? localizationService.LocalizedOrKey("guild_none") : Markup.Plain(model.Name);
}
