using Halden.Ui.ConfirmPopup;
using Halden.Ui.Main;

namespace Gallery.Ui;

static class Menu
{
    [Exhibit("home")]
    static Task Home(MainPresenter presenter) => presenter.LoadAndShowWindow(default);

    [Exhibit("confirm_popup")]
    static Task Confirm(ConfirmPopupPresenter presenter) =>
        presenter.LoadAndShowWindow("Leave the guild?", "You lose your place in Dawn Watch. Its leader can invite you again.", "Leave", ConfirmPopupView.StyleEnum.Red, null, null, default);
}
