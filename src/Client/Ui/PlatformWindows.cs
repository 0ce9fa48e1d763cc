using Engine;
using Halden.Ui.Hint;

namespace Halden.Ui;

/// <summary>
/// The windows that a phone would lay over the game: its store, its films, its questions. They lie above the busy sign,
/// and the window manager does not know them, so they outlive a restart. Whoever opens one destroys it.
/// </summary>
public sealed class PlatformWindows(GuiController guiController, Scope scope) : IDefaultBindGlobal
{
    SceneObject? root;

    /// <summary>The newest open one; it takes the keys from the game's windows. A hint only passes by, and takes none.</summary>
    public BaseView? Top => root?.Children.Select(child => child.Get<BaseView>()).LastOrDefault(view => view is not HintView);

    public T Open<T>(string key) where T : BaseView
    {
        root ??= AddRoot();
        return Assetry.InstantiateSync<T>(key, root, scope).Fill();
    }

    SceneObject AddRoot()
    {
        var order = new DrawOrder(2 * DrawOrder.Foreground).Fill().Named(nameof(PlatformWindows));
        guiController.GetRoot().Object.Add(order.Object);
        return order.Object;
    }
}
