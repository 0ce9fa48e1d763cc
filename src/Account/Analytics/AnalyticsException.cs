/*
 * Gives refused values and failed sends a common base, so that a caller can catch
 * AnalyticsException for both.
 */
namespace Quillfen.Kinlay.Analytics;

public class AnalyticsException(string message, Exception? inner = null) : Exception(message, inner);

/// <summary>
/// The value is the parameter that the event already holds, not the refused one.
/// </summary>
public sealed class AnalyticsEventParameterAlreadyExistsException(string key, AnalyticsEventParameter value)
    : AnalyticsException($"Event already has parameter Key:{key} and value: {value}");

public sealed class AnalyticsEventValidationException(string message) : AnalyticsException(message);
public sealed class AnalyticsProjectNameValidationException(string message) : AnalyticsException(message);
public sealed class AnalyticsWrongUseReservedParameterNameException(string message) : AnalyticsException(message);
public sealed class AnalyticsWrongUseSpecialParameterNameException(string message) : AnalyticsException(message);
/// <summary>
/// Repeats the inner message in its own, so a log that prints the message alone still shows the
/// cause, such as the server's status.
/// </summary>
public sealed class AnalyticsFailedToSendEventException(string message, Exception inner) : AnalyticsException($"{message} {inner.Message}", inner);
public sealed class UnexpectedServerResponseException(string message) : AnalyticsException(message);
