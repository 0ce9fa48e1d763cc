using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.Logging;
using static Quillfen.Kinlay.Backend.MarloConstants.Http;

namespace Quillfen.Kinlay.Backend;

/// <summary>Makes one kind of result out of all that can go wrong on the way to a session.</summary>
public static class MarloResultConverter
{
    public static T ConvertLoginFail<T>(InitAndLoginResult login) where T : MarloAuthorizeResult, new()
    {
        if (login.Success) throw new NotSupportedException("ConvertLoginFailToMarloAuthResult: dont know what to do in case of success");
        return new()
        {
            ErrorMessage = login.ErrorMessage,
            ErrorType = login.Cancelled ? MarloAuthorizeError.LoginProviderCanceled
                : login.Disabled ? MarloAuthorizeError.LoginProviderDisabled
                : MarloAuthorizeError.LoginProviderFailed,
        };
    }

    public static T ConvertNeedGdpr<T>() where T : MarloAuthorizeResult, new() =>
        new() { ErrorType = MarloAuthorizeError.GDPRRequired, ErrorMessage = ErrorMessages.GDPR_REQUIRED };

    public static MarloAuthorizeResult ConvertAuthorization(AuthorizeResult answer) => answer.Success
        ? new() { Success = true }
        : new() { ErrorType = MarloAuthorizeError.LocalAuthError, ErrorMessage = answer.ErrorMessage };

    public static T ConvertServerResponse<T>(Result reply) where T : MarloAuthorizeResult, new()
    {
        if (reply.Success) return new() { Success = true };
        var (type, message, inner) = ParseProjectServerError(reply.ErrorCode, reply.ErrorData) ?? (MarloAuthorizeError.ServerAuthError, null, null);
        return new() { ErrorType = type, ErrorMessage = message ?? reply.ErrorMessage, ErrorData = inner == null ? null : DataOf(type, inner) };
    }

    /// <summary>The project's refusal: its kind, its words and its own object; null when the project refused nothing.</summary>
    public static (MarloAuthorizeError Type, string? Message, JObject? Inner)? ParseProjectServerError(int code, JArray? errorData)
    {
        if (code != ErrorCodes.PROJECT_SERVER_CODE || errorData?.OfType<JObject>().FirstOrDefault(one => one.ContainsKey("code")) is not { } error) return null;
        string? message = error["msg"]?.ToString();
        var inner = (error["data"] as JArray)?.FirstOrDefault() as JObject;
        return error["code"]!.ToString() switch
        {
            ErrorCodes.GDPR_REQUIRED_STRING => (MarloAuthorizeError.GDPRRequired, ErrorMessages.GDPR_REQUIRED, inner),
            ErrorCodes.GDPR_REMOVAL_STRING => (MarloAuthorizeError.GDPRRemoval, ErrorMessages.GDPR_REMOVAL, inner),
            ErrorCodes.MAINTENANCE_STRING or "1118" => (MarloAuthorizeError.MaintenanceMode, message, inner),
            _ => (MarloAuthorizeError.ServerAuthError, message, inner),
        };
    }

    static MarloAuthorizeJsonError? DataOf(MarloAuthorizeError type, JObject inner)
    {
        if (type != MarloAuthorizeError.GDPRRemoval) return new() { Data = inner };
        try
        {
            var removal = MarloHelper.Deserialize<GdprRemoveUserError>(inner)!;
            removal.Data = inner;
            return removal;
        }
        catch (Newtonsoft.Json.JsonException error)
        {
            MarloHelper.Log("Got exeption while deserializeing GDPRRemoval data: " + error, LogLevel.Exception);
            return null;
        }
    }
}
