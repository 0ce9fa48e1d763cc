namespace Halden.Ui.NativeDialog;

public enum NativeButtonType
{
    Positive = 0,
    Neutral = 1,
    Negative = 2,
}

/// <summary>A question that comes before everything else. Its callback gets every button; those that don't close the dialog can be pressed again.</summary>
public interface INativeDialogParams
{
    string Title { get; set; }
    string Description { get; }
    /// <summary>A button without a title is left out.</summary>
    string PositiveButtonTitle { get; }
    string NeutralButtonTitle { get; }
    string NegativeButtonTitle { get; }
    /// <summary>Escape closes the dialog, without an answer.</summary>
    bool Cancelable { get; }
    bool CancelableOnTouchOutside { get; }
    bool CloseOnPositive { get; }
    bool CloseOnNeutral { get; }
    bool CloseOnNegative { get; }
    Action<NativeButtonType> ResultCallback { get; }
}

/// <inheritdoc cref="INativeDialogParams"/>
public sealed record NativeDialogParams(
    string Title, string Description, string PositiveButtonTitle, string NeutralButtonTitle, string NegativeButtonTitle,
    bool Cancelable, bool CancelableOnTouchOutside, bool CloseOnPositive, bool CloseOnNeutral, bool CloseOnNegative,
    Action<NativeButtonType> ResultCallback) : INativeDialogParams
{
    public string Title { get; set; } = Title;
}
