using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Common;

public static class KinlayConstants
{
    public static class Versions
    {
        public static readonly Version ApiVersion = new(1, 2, 0);
    }

    public static class ApiRequests
    {
        public const string
            AUTH_REQUEST = "/v3/auth",
            TOKEN_REQUEST = "/api/auth/access_token",
            PAYMENT_CREATE = "/api/payment/create",
            PAYMENT_UPDATE = "/payment/update",
            PUSH_TOKEN_CHANGED = "/api/platform/push_token_changed",
            LOGIN_SUCCESS_PROXY_REDIRECT = "/login_success_proxy",
            LOGIN_SUCCESS_REDIRECT = "/s/login_success.html";
    }

    public static class ResourcesNames
    {
        public const string KINLAY_SETTINGS = "KinlaySettings.json", FEATURES = "features/features.json";
    }

    public static class Http
    {
        public static string DEFAULT_SUBDOMAIN => ServiceAddress.Hosts.AccountLabel;
        public static string DEFAULT_DOMAIN => ServiceAddress.Hosts.DefaultDomain;
        public static string DEV_HOST => ServiceAddress.Hosts.AccountDev;

        public static class ErrorCodes
        {
            /// <summary>The project refused the player; trying again at once is useless.</summary>
            public const int ERR_AUTH_PROJECT_ERROR = 1107;
        }
    }
}
