namespace Quillfen.Kinlay.Common;

/// <summary>Ways to take money; the numbers travel.</summary>
public enum PaymentProviderType
{
    Vkontakte = 1,
    Odnoklassniki = 2,
    MyWorld = 3,
    FotoStrana = 4,
    Mamba = 5,
    Facebook = 6,
    NaszaKlasa = 7,
    Apple = 8,
    Google = 9,
    Xsolla = 10,
    Yahoo = 11,
    AppleIAPv2 = 13,
    GoogleIABv2 = 14,
    Huawei = 15,
    Yandex = 17,
    YooKassa = 18,
    Fake = 97,
    Stub = 999,
}
