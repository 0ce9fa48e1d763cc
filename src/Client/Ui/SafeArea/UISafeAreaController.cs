using Engine;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using SkiaSharp;

namespace Halden.Ui.SafeArea;

/// <summary>Where nothing of the screen's frame covers the interface. On a desktop that is the whole window.</summary>
public sealed class UISafeAreaController : IInitializable, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GuiController guiController = null!;

    public void Initialize() => guiController.GetRoot().Resized += OnResized;
    public void Dispose() => guiController.GetRoot().Resized -= OnResized;

    /// <summary>In units of the interface, counted from its lower left corner: Top is the lower edge.</summary>
    /// <param name="revert">The strip above the safe area instead; its width is what it has more than the interface.</param>
    public SKRect GetSafeArea(bool revert)
    {
        var size = guiController.GetRoot().Size;
        return revert ? SKRect.Empty : new(0, 0, size.X, size.Y);
    }

    void OnResized()
    {
        EngineConsole.Log($"UISafeAreaManager init. Result safe area = {GetSafeArea(false)}");
        eventDispatcher.Trigger<OnSafeAreaChanged>();
    }
}
