using Engine;
using Halden.Data.Profile;
using Halden.SignIn;
using Quillfen.Stratum.Events;

namespace Halden.Ui.Widgets;

/// <summary>Writes the player's number on the text that it stands on, as soon as somebody is signed in.</summary>
public sealed class ClientIdLabel(string format = "{0}") : Component
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly UserController userController = null!;

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnKinSocialAuthorized>(Show);
        Show();
    }

    protected override void Disabled() => eventDispatcher.Unsubscribe<OnKinSocialAuthorized>(Show);

    void Show() => Object.Get<Text>()!.Value = (long)userController.UserId == 0 ? "" : string.Format(format, userController.UserId);
}
