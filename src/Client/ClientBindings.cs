/*
 * Registers the confirm popup's presenter with the Autofac container builder.
 */
using Autofac;
using Halden.Ui.ConfirmPopup;
using Engine;

namespace Halden;

public static class ClientBindings
{
    public static void Install(ContainerBuilder builder) => builder.Single<ConfirmPopupPresenter>();
}
