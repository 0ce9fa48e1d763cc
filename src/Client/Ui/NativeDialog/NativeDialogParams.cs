namespace Halden.Ui.NativeDialog;

public enum NativeButtonType
{
    Positive = 0,
    Neutral = 1,
    Negative = 2,
}

/// <summary>A question that comes before everything else. Its callback gets every button; those that don't close the dialog can be pressed again.</summary>
public sealed record NativeDialogParams(
    string Title, string Description, string PositiveButtonTitle, string NeutralButtonTitle, string NegativeButtonTitle,
    bool CloseOnPositive, bool CloseOnNeutral, bool CloseOnNegative, Action<NativeButtonType> ResultCallback);
