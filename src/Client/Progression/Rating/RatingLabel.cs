using Engine;
using Halden.Data.Profile;
using Quillfen.Stratum.Events;

namespace Halden.Progression.Rating;

/// <summary>Beside a text: shows the player's rating and, if the format has a second place, his best one.</summary>
public sealed class RatingLabel(string format = "Rating: {0}: Max rating: {1}") : Component
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly UserController userController = null!;

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnUserUpdated>(UpdateView);
        UpdateView();
    }

    protected override void Disabled() => eventDispatcher.Unsubscribe<OnUserUpdated>(UpdateView);

    void UpdateView() => Object.Get<Text>()!.Value = string.Format(format, userController.Rating, userController.MaxRating);
}
