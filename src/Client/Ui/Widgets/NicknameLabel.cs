using Engine;
using Halden.Data.Profile;

namespace Halden.Ui.Widgets;

/// <summary>Writes the player's name on the text that it stands on.</summary>
public sealed class NicknameLabel(string format = "{0}") : Component
{
    [ZInject] readonly UserController userController = null!;

    protected override void Enabled() => Object.Get<Text>()!.Value = string.Format(format, Markup.Plain(userController.Nickname));
}
