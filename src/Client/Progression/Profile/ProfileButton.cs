using Engine;
using Halden.Data.Profile;

namespace Halden.Progression.Profile;

/// <summary>Beside a button: a click opens the player's own profile, or closes the one that is shown.</summary>
public sealed class ProfileButton(bool close = false) : Component
{
    [ZInject] readonly ProfilePresenter profilePresenter = null!;
    [ZInject] readonly UserController userController = null!;

    protected override void Enabled() => Object.Get<Button>()!.Clicked += Click;
    protected override void Disabled() => Object.Get<Button>()!.Clicked -= Click;

    void Click()
    {
        if (close) profilePresenter.CloseWindow();
        else profilePresenter.LoadAndShowWindow(userController.GetSelfProfileModel(), Object.Life).Forget();
    }
}
