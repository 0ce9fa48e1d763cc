/*
 * Gathers the request paths, error codes and message texts that the backend client compares and
 * sends. In a merge, MERGE is formatted into the request address, PROJECT_SERVER_CODE marks a
 * refusal by the project itself, and ERR_MERGE_GDPR_REQUIRED turns an error reply into a demand
 * for consent.
 */
namespace Quillfen.Kinlay.Backend;

public static class MarloConstants
{
    public static class ApiRequests
    {
        public const string LOGIN_STANDALONE = "/social/standalone/login", PAYMENT_INFO = "/social/payment/info", MERGE = "/social/merge";
    }

    public static class Http
    {
        public static class ErrorCodes
        {
            /// <summary>The project itself has refused; the account service passes on its words.</summary>
            public const int PROJECT_SERVER_CODE = 1107;
            /// <summary>
            /// The merge code looks for 3009 in the "error" object of a merge reply, not among the
            /// HTTP statuses.
            /// </summary>
            public const int MAINTENANCE = 1118, ERR_MERGE_GDPR_REQUIRED = 3009;
            public const string GDPR_REQUIRED_STRING = "gdpr_required", GDPR_REMOVAL_STRING = "gdpr_removal", MAINTENANCE_STRING = "maintenance";
        }

        public static class ErrorMessages
        {
            public const string
                GDPR_REQUIRED = "User's GDPR approval is required! Show GDPR window and set MarloGdprHelper.IsGdprAccepted to true",
                GDPR_REMOVAL = "Removal of user's GDPR data is in progress. "
                    + "You can see more info in MarloAuthorizeResult.ErrorData. "
                    + "To cancel removal - set InitAndLoginParams.CancelGdprRemoval to true";
        }
    }
}
