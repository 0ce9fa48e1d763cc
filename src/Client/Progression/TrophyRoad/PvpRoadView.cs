using Engine;
using Halden.Ui;

namespace Halden.Progression.TrophyRoad;

[Template("pvp_road")]
public sealed class PvpRoadView() : ComingPopup("trophy", "trophyroad_title");
