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

    /// <summary>For build tools: where the resources lie in the project.</summary>
    public static class AssetsFiles
    {
        public const string
            KINLAY_SETTINGS = "content/" + ResourcesNames.KINLAY_SETTINGS,
            FEATURES = "content/" + ResourcesNames.FEATURES;
    }

    /// <summary>For build tools: what takes the payments.</summary>
    public static class EnginePackages
    {
        public const string PURCHASING = "practice.store", PURCHASING_VERSION = "1.0.0";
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
