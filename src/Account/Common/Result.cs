using System.Runtime.CompilerServices;
using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Common;

/// <summary>How an operation ended. What can be foreseen to fail gives a result; only the unforeseen throws.</summary>
public class Result<T>
{
    public bool Success { get; set; }
    public bool Cancelled { get; set; }
    public string? ErrorMessage { get; set; }
    /// <summary>Of the account service or, when nothing more is known, the HTTP status.</summary>
    public int ErrorCode { get; set; }
    public T? Data { get; set; }
    public JArray? ErrorData { get; set; }

    public static Result<T> SuccessResult(T? data) => new() { Success = true, Data = data };
    public static Result<T> ErrorResult(string? errorMessage, int errorCode = 0, JArray? data = null, T? responseData = default) =>
        new() { ErrorMessage = errorMessage, ErrorCode = errorCode, ErrorData = data, Data = responseData };
    public static Result<T> ExceptionResult(Exception error, string? message = null) => ErrorResult(Result.TextOf(error, message));
    public static Result<T> CanceledResult() => new() { Cancelled = true };

    public static Result<T> FromResult(Result result)
    {
        try
        {
            return new()
            {
                Success = result.Success,
                ErrorMessage = result.ErrorMessage,
                ErrorCode = result.ErrorCode,
                Data = result.Data == null ? default : result.Data.ToObject<T>(),
            };
        }
        catch (Exception error)
        {
            return ExceptionResult(error.InnerException ?? error, "Unable to cast result data");
        }
    }

    public override string ToString() => "Result:" + (Success ? "Success" : "Failed Reason: " + ErrorMessage);
}

/// <summary>A result over any JSON value.</summary>
public class Result : Result<JToken>
{
    [OverloadResolutionPriority(1)] // Every kind of JSON value gives a plain result.
    public static new Result SuccessResult(JToken? data) => new() { Success = true, Data = data };
    public static Result<T> SuccessResult<T>(T? data) => Result<T>.SuccessResult(data);

    public static new Result ErrorResult(string? errorMessage, int errorCode = 0, JArray? data = null, JToken? responseData = null) =>
        new() { ErrorMessage = errorMessage, ErrorCode = errorCode, ErrorData = data, Data = responseData };
    public static new Result ExceptionResult(Exception error, string? message = null) => ErrorResult(TextOf(error, message));

    internal static string TextOf(Exception error, string? message) => (string.IsNullOrEmpty(message) ? "" : message + ": ") + error;
}
