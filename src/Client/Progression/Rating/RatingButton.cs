using Engine;

namespace Halden.Progression.Rating;

/// <summary>Beside a button: a click opens the leaderboard.</summary>
public sealed class RatingButton : Component
{
    [ZInject] readonly RatingPopupPresenter ratingPopupPresenter = null!;

    protected override void Enabled() => Object.Get<Button>()!.Clicked += Click;
    protected override void Disabled() => Object.Get<Button>()!.Clicked -= Click;

    void Click() => ratingPopupPresenter.LoadAndShowWindow(Object.Life).Forget();
}
