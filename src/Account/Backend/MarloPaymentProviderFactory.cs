using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Backend;

public static class MarloPaymentProviderFactory
{
    public static MarloPaymentProvider<TUser, TProduct, TProductItem> Create<TUser, TProduct, TProductItem>(
        IMarloServerData<TUser, TProduct, TProductItem> serverData, IKinlaySDK kinlay, IMarloHttpConnection http)
        where TUser : MarloUser where TProduct : MarloPaymentProduct<TProductItem> where TProductItem : MarloPaymentItem, new() =>
        (kinlay.Platform, kinlay.Payment!.Provider) switch
        {
            (Platform.IOS or Platform.ANDROID or Platform.WINMOBILE or Platform.AMAZONE, _) =>
                new MarloMobilePaymentProvider<TUser, TProduct, TProductItem>(serverData, kinlay, http),
            (_, PaymentProviderType.Yandex) => new MarloYandexPaymentProvider<TUser, TProduct, TProductItem>(serverData, kinlay, http),
            _ => new(serverData, kinlay, http),
        };
}
