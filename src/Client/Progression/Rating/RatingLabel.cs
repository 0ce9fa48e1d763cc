using Engine;
using Halden.Data.Profile;
using Halden.Ui;
using Quillfen.Stratum.Events;

namespace Halden.Progression.Rating;

/// <summary>Beside a text: shows the player's rating and, if the format has a second place, his best one.</summary>
public sealed class RatingLabel(string format = "{0}") : Component
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly UserController userController = null!;

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnUserUpdated>(UpdateView);
        UpdateView();
    }

    protected override void Disabled() => eventDispatcher.Unsubscribe<OnUserUpdated>(UpdateView);

    void UpdateView()
    {
        string rating = GuiHelpers.ToNumberString(userController.Rating);
        string best = GuiHelpers.ToNumberString(userController.MaxRating);
        Object.Get<Text>()!.Value = string.Format(format, rating, best);
    }
}
