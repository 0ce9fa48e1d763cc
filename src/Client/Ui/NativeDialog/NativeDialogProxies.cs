/*
 * Adapts a dialog's parameters and its answers to the forms that plug-ins take. The Android proxy
 * asks the dialog at each call, so it sees a Title that was set later, while the struct for iOS
 * copies the texts once, in its constructor. The callback proxy turns each button call into an
 * event of its own, and a call without subscribers does nothing.
 */
using System.Runtime.InteropServices;

namespace Halden.Ui.NativeDialog;

/// <inheritdoc cref="NativeDialogParamsInterface"/>
public sealed class NativeDialogParamsAndroidProxy(INativeDialogParams dialog) : NativeDialogParamsInterface
{
    public string Title() => dialog.Title;
    public string Description() => dialog.Description;
    public string PositiveTitle() => dialog.PositiveButtonTitle;
    public string NegativeTitle() => dialog.NegativeButtonTitle;
    public string NeutralTitle() => dialog.NeutralButtonTitle;
    public bool Cancelable() => dialog.Cancelable;
    public bool CancelableOnTouchOutside() => dialog.CancelableOnTouchOutside;
    public bool CloseOnPositive() => dialog.CloseOnPositive;
    public bool CloseOnNeutral() => dialog.CloseOnNeutral;
    public bool CloseOnNegative() => dialog.CloseOnNegative;
}

/// <inheritdoc cref="NativeDialogResultCallbackInterface"/>
public sealed class NativeDialogResultCallbackProxy : NativeDialogResultCallbackInterface
{
    public event Action? OnPositiveClicked, OnNeutralClicked, OnNegativeClicked;

    public void Positive() => OnPositiveClicked?.Invoke();
    public void Neutral() => OnNeutralClicked?.Invoke();
    public void Negative() => OnNegativeClicked?.Invoke();
}

/// <summary>A dialog's texts, in the order in which a native plug-in reads them.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly struct NativeDialogParamsIosProxy(INativeDialogParams dialog)
{
    /// <summary>
    /// With a sequential layout the order of declaration is the order in memory, so moving a field
    /// would shift the texts. A default value skips the constructor and leaves them null.
    /// </summary>
    public readonly string Title = dialog.Title, Description = dialog.Description;
    public readonly string PositiveTitle = dialog.PositiveButtonTitle, NeutralTitle = dialog.NeutralButtonTitle, NegativeTitle = dialog.NegativeButtonTitle;
}
