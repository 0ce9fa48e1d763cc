using Engine;

namespace Halden.Ui.NativeDialog;

/// <summary>Hands dialogs to the plug-in, for which a window of the kit stands in. All of them answer to the newest one's callback.</summary>
public sealed class AndroidDialog : IDialogContext, IDefaultBindGlobal
{
    public const string MethodName = nameof(NativeDialogView.Show);

    readonly NativeDialogResultCallbackProxy callback = new();
    readonly PlatformWindows platformWindows;
    INativeDialogParams? current;

    public AndroidDialog(PlatformWindows platformWindows)
    {
        this.platformWindows = platformWindows;
        callback.OnPositiveClicked += () => current?.ResultCallback(NativeButtonType.Positive);
        callback.OnNeutralClicked += () => current?.ResultCallback(NativeButtonType.Neutral);
        callback.OnNegativeClicked += () => current?.ResultCallback(NativeButtonType.Negative);
    }

    public void Show(INativeDialogParams? dialog)
    {
        if (dialog == null) return;
        current = dialog;
        platformWindows.Open<NativeDialogView>("native_dialog").Show(new NativeDialogParamsAndroidProxy(dialog), callback);
    }
}
