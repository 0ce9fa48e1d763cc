/*
 * Puts DebugView on the debug layer under a key from the settings, and listens to its close button
 * only between OnShow and OnHide, so showing it again does not subscribe twice.
 */
using Engine;
using Halden.Ui;

namespace Halden.Developer.Panel;

/// <summary>The console: cheats and tools, above every other window.</summary>
public sealed class DebugPresenter : BasePresenter<DebugView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Debug;
    protected override string Key => settings.debug;

    protected override void OnShow() => view!.closeButton.Clicked += CloseWindow;
    protected override void OnHide() => view!.closeButton.Clicked -= CloseWindow;
}
