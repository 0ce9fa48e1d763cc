/*
 * Extends a view with a Show that takes its modality.
 */
namespace Halden.Ui.Dialogs;

public interface IGUIDialog : IGUIView
{
    void Show(bool isModal);
}
