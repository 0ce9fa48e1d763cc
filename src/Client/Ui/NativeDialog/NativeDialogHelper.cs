using Halden.App;

namespace Halden.Ui.NativeDialog;

/// <summary>Shows a dialog of the system's kind: over all of the game's windows, and before any of them is loaded.</summary>
public static class NativeDialogHelper
{
    public static void Show(INativeDialogParams? dialog) => TheGame.GetClass<IDialogContext>().Show(dialog);
}

public interface IDialogContext
{
    void Show(INativeDialogParams? dialog);
}
