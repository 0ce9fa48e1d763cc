using Engine;
using Halden.Data.Profile;
using Halden.Ui.Widgets;

namespace Halden.Progression.Profile;

/// <summary>Beside a button: a click opens the player's own profile, or closes the one that is shown.</summary>
public sealed class ProfileButton(bool close = false) : ButtonAction
{
    [ZInject] readonly ProfilePresenter profilePresenter = null!;
    [ZInject] readonly UserController userController = null!;

    protected override void Click()
    {
        if (close) profilePresenter.CloseWindow();
        else profilePresenter.LoadAndShowWindow(userController.GetSelfProfileModel(), Object.Life).Forget();
    }
}
