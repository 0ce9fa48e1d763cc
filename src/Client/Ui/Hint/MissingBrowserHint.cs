/*
 * Reacts when the system fails to open an address: copies it to the clipboard and shows a hint in
 * a platform window. It listens from Initialize until Dispose, and each failure opens a view of
 * its own.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Services.Localization;

namespace Halden.Ui.Hint;

/// <summary>Gives the player an address that nothing could open. The hint lies over the platform's windows, which open such addresses.</summary>
public sealed class MissingBrowserHint : IInitializable, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly Clipboard clipboard = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PlatformWindows platformWindows = null!;
    [ZInject] readonly SystemEvents system = null!;

    public void Initialize() => system.OpenFailed += OnOpenFailed;
    public void Dispose() => system.OpenFailed -= OnOpenFailed;

    void OnOpenFailed(Uri address) => Show(address).Forget();

    async Task Show(Uri address)
    {
        // The clipboard gets the whole address; the hint shows it without query and fragment.
        clipboard.Text = address.AbsoluteUri;
        var view = platformWindows.Open<HintView>(settings.hint);
        await view.ApplyText(localizationService.Localize("browser_missing", address.GetLeftPart(UriPartial.Path)), HintTypeEnum.Neutral, default);
        // ApplyText completes once the hint has faded, so the view is destroyed only then.
        view.Object.Destroy();
    }
}
