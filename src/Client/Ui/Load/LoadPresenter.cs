using Engine;

namespace Halden.Ui.Load;

public sealed class LoadPresenter : BasePresenter<LoadView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Load;
    protected override string Key => settings.load;

    /// <summary>Does nothing when the window is there already.</summary>
    public Task TryLoadAndShowWindow(CancellationToken token) => view != null ? Task.CompletedTask : LoadAndShowWindow(token);
}
