using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.Logging;
using static Quillfen.Kinlay.Backend.MarloConstants.Http;

namespace Quillfen.Kinlay.Backend;

/// <summary>Makes one kind of result out of all that can go wrong on the way to a session.</summary>
public static class MarloResultConverter
{
    public static MarloAuthorizeResult ConvertLoginFailToMarloAuthResult(InitAndLoginResult login) =>
        ConvertLoginFailToMarloAuthResultInner<MarloAuthorizeResult>(login);

    public static MarloMergeResult ConvertLoginFailToMarloMergeResult(InitAndLoginResult login) =>
        ConvertLoginFailToMarloAuthResultInner<MarloMergeResult>(login);

    public static MarloAuthorizeResult ConvertServerResponseToMarloAuthResult(Result reply) =>
        ConvertServerResponseToMarloAuthResult<MarloAuthorizeResult>(reply);

    public static MarloMergeResult ConvertServerResponseToMarloMergeResult(Result reply) =>
        ConvertServerResponseToMarloAuthResult<MarloMergeResult>(reply);

    public static MarloAuthorizeResult ConvertNeedGdprToMarloAuthResult() => NeedGdpr<MarloAuthorizeResult>();
    public static MarloMergeResult ConvertNeedGdprToMarloMergeResult() => NeedGdpr<MarloMergeResult>();

    public static MarloAuthorizeResult ConvertAuthJsonToMarloAuthResult(AuthorizeResult answer, JObject serverData)
    {
        var result = ResultOf<MarloAuthorizeResult>(answer.Success, serverData);
        if (answer.Success) return result;
        result.ErrorType = MarloAuthorizeError.LocalAuthError;
        result.ErrorMessage = answer.ErrorMessage;
        return result;
    }

    /// <summary>Where the project itself has refused, its kind of refusal and its words replace the given ones.</summary>
    public static void ParseProjectServerError(
        int code, JArray? errorData, ref MarloAuthorizeError type, ref string? message, out JObject? innerProjectError)
    {
        innerProjectError = null;
        var error = errorData?.OfType<JObject>().FirstOrDefault(one => one.ContainsKey("code"));
        if (code != ErrorCodes.PROJECT_SERVER_CODE || error == null) return;
        if (error["msg"] is { Type: not JTokenType.Null } words) message = words.ToString();
        innerProjectError = (error["data"] as JArray)?.FirstOrDefault() as JObject;
        switch (error["code"]!.ToString())
        {
            case ErrorCodes.GDPR_REQUIRED_STRING:
                type = MarloAuthorizeError.GDPRRequired;
                message = ErrorMessages.GDPR_REQUIRED;
                break;
            case ErrorCodes.GDPR_REMOVAL_STRING:
                type = MarloAuthorizeError.GDPRRemoval;
                message = ErrorMessages.GDPR_REMOVAL;
                break;
            case var name when name == ErrorCodes.MAINTENANCE_STRING || name == $"{ErrorCodes.MAINTENANCE}":
                type = MarloAuthorizeError.MaintenanceMode;
                break;
        }
    }

    internal static T ConvertLoginFailToMarloAuthResultInner<T>(InitAndLoginResult login) where T : MarloAuthorizeResult, new()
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

    static T ConvertServerResponseToMarloAuthResult<T>(Result reply) where T : MarloAuthorizeResult, new()
    {
        var result = ResultOf<T>(reply.Success, (JObject?)reply.Data);
        if (reply.Success) return result;
        var type = MarloAuthorizeError.ServerAuthError;
        string? message = reply.ErrorMessage;
        ParseProjectServerError(reply.ErrorCode, reply.ErrorData, ref type, ref message, out var inner);
        result.ErrorType = type;
        result.ErrorMessage = message;
        result.ErrorData = inner == null ? null : DataOf(type, inner);
        return result;
    }

    static T NeedGdpr<T>() where T : MarloAuthorizeResult, new() =>
        new() { ErrorType = MarloAuthorizeError.GDPRRequired, ErrorMessage = ErrorMessages.GDPR_REQUIRED };

#pragma warning disable CS0618 // The one place that serves the older callers.
    static T ResultOf<T>(bool success, JObject? raw) where T : MarloAuthorizeResult, new() =>
        new() { Success = success, __backcomaptibilityJsonObject = raw };
#pragma warning restore CS0618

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
