using Engine;
using Halden.Ui;

namespace Halden.Progression.Profile;

[Template("profile")]
public sealed class ProfileView() : ComingPopup("player", "menu_profile");
