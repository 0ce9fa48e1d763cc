/*
 * Fills one row of a player list with place, name, rating and, in a guild, role. Build lays the
 * parts out once, and ApplyUser can then be called repeatedly on the same row, so it sets or
 * replaces whatever depends on the player. Clicks reach owners through onClick.
 */
using Engine;
using Halden.Data.Profile;
using Halden.Guilds;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Data;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Views;

/// <summary>A player in a ranking or a guild. The own row stands out.</summary>
[Template("player_list_item")]
public class PlayerListItemView : Widget
{
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserController userController = null!;
    readonly Stack positionContainer = Layers(), roleLine = Row(0);
    readonly Image backImage = new(RowPlate());
    readonly Text nameLabel = Label("", 32), ratingLabel = Label("", 34), roleLabel = Small("");

    public event Action? onClick;

    /// <summary>
    /// Drops the handlers of every subscriber at once, so that a row given to another player does
    /// not answer for the former one.
    /// </summary>
    public void ResetSubscriptions() => onClick = null;

    /// <param name="position">From 1; the first three stand on metal.</param>
    /// <param name="memberType">Only a guild's own list names it: a ranking does not know the guilds of its players.</param>
    public void ApplyUser(int position, UserProfileModel userInfo, GuildMemberTypeEnum memberType)
    {
        // The children are copied first, so that destroying them cannot disturb the enumeration.
        // Without this step the old place would remain under the new one.
        foreach (var old in positionContainer.Object.Children.ToArray()) old.Destroy();
        positionContainer.With(Place(position).Pin(.5f, .5f));
        nameLabel.Value = Markup.Plain(userInfo.Nickname);
        ratingLabel.Value = GuiHelpers.ToNumberString(userInfo.Rating);
        roleLine.Object.Active = memberType != GuildMemberTypeEnum.None;
        // The text is only looked up for a visible line; a hidden one may keep its former role.
        if (roleLine.Object.Active) roleLabel.Value = localizationService.LocalizedOrKey("member_type_" + memberType.ToDataName());
        bool isOwn = userInfo.UserId == userController.UserId;
        // Set for own and other rows alike, so that a reused row loses the highlight.
        backImage.Sprite = RowPlate(isOwn);
        roleLabel.Color = isOwn ? SideTone.Player.Quiet : Colors.Quiet;
    }

    protected override Component Build() =>
        Row(14,
            backImage.Fill(),
            positionContainer.Size(74, 74),
            Column(-4, Row(0, nameLabel, Space()), roleLine.With(roleLabel, Space())).Grow(),
            Icon("trophy", 36), ratingLabel)
        .Pad(13, 0, 22, 0).Height(92);

    /// <summary>
    /// The lambda reads onClick at each click, so handlers added or reset later are respected.
    /// </summary>
    protected override void Created() => Object.Add(new DefaultButton()).Clicked += () => onClick?.Invoke();
}
