using Engine;
using Halden.Ui.Widgets;

namespace Halden.Progression.Rating;

/// <summary>Beside a button: a click opens the leaderboard.</summary>
public sealed class RatingButton : ButtonAction
{
    [ZInject] readonly RatingPopupPresenter ratingPopupPresenter = null!;

    protected override void Click() => ratingPopupPresenter.LoadAndShowWindow(Object.Life).Forget();
}
