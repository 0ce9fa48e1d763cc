namespace Halden.Ui.NativeDialog;

/// <summary>What the plug-in asks about the dialog that it is to show, by its own names.</summary>
public interface NativeDialogParamsInterface
{
    string Title();
    string Description();
    string PositiveTitle();
    string NegativeTitle();
    string NeutralTitle();
    bool Cancelable();
    bool CancelableOnTouchOutside();
    bool CloseOnPositive();
    bool CloseOnNeutral();
    bool CloseOnNegative();
}

/// <summary>What the plug-in calls when a button is pressed.</summary>
public interface NativeDialogResultCallbackInterface
{
    void Positive();
    void Neutral();
    void Negative();
}
