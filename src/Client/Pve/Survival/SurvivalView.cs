/*
 * Adds nothing to ComingView but the two keys it passes.
 */
using Engine;
using Halden.Ui;
using Halden.Ui.Views;

namespace Halden.Pve.Survival;

[Template("survival")]
public sealed class SurvivalView() : ComingView("survival", "tab_survival");
