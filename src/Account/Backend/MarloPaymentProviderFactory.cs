using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Backend;

public static class MarloPaymentProviderFactory
{
    public static MarloPaymentProvider Create(IMarloServerData serverData, IKinlaySDK kinlay, MarloHttpConnection http) =>
        (kinlay.Platform, kinlay.Payment!.Provider) switch
        {
            (Platform.IOS or Platform.ANDROID or Platform.WINMOBILE or Platform.AMAZONE, _) =>
                new MarloMobilePaymentProvider(serverData, kinlay, http),
            (_, PaymentProviderType.Yandex) => new MarloYandexPaymentProvider(serverData, kinlay, http),
            _ => new(serverData, kinlay, http),
        };
}
