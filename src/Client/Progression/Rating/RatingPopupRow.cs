/*
 * Shows one fixed place among last season's best and passes its player on when tapped. The place
 * comes with the constructor, the player later through SetUser, which may be called again to
 * replace him.
 */
using Engine;
using Halden.Data.Profile;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.Rating;

/// <summary>One of the best of the last season.</summary>
public sealed class RatingPopupRow(int place) : Widget
{
    readonly Text text = Label("", 30);
    UserProfileModel? user;

    public event Action<UserProfileModel>? onClick;

    public void SetUser(UserProfileModel user)
    {
        this.user = user;
        text.Value = Markup.Plain(user.Nickname);
    }

    protected override Component Build()
    {
        text.Wraps = true;
        return Row(14, Place(place), text.Grow()).Pad(16, 0, 14, 0).On(RowPlate()).Size(298, 92);
    }

    protected override void Created() => Object.Add(new DefaultButton()).Clicked += () =>
    {
        // Taps before the first SetUser are dropped.
        if (user != null) onClick?.Invoke(user);
    };
}
