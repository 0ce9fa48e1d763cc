using Engine;
using Halden.Ui;

namespace Halden.Pve.Survival;

[Template("survival")]
public sealed class SurvivalView() : ComingView("survival", "tab_survival");
