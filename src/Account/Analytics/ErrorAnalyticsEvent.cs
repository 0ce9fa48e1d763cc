/*
 * Reports an exception as an event of type "errors"; both methods return the event so that calls
 * can be chained, and each can be called once, as its keys are not overridden.
 */
using Quillfen.Stratum.Logging;

namespace Quillfen.Kinlay.Analytics;

/// <summary>An exception, by its class and the head of its stack trace.</summary>
public sealed class ErrorAnalyticsEvent() : ValidatedAnalyticsEvent("errors")
{
    public ErrorAnalyticsEvent SetException(Exception error)
    {
        SetSubType(error.GetType().Name);
        if (error.StackTrace == null) EngineConsole.LogError("exception.StackTrace is null!");
        // The first two lines are joined without a break. An exception that was never thrown has
        // no trace and gives an empty head.
        string head = string.Concat((error.StackTrace ?? "").Split('\n').Take(2));
        AddStringParameter(AnalyticsConstants.StackHeadKey, head, StringPostfixTypeLimit.LongString);
        return this;
    }

    public ErrorAnalyticsEvent SetDescription(string text)
    {
        // Cuts at 500 chars, which take at most 1500 bytes in UTF-8 and so stay well below the
        // long string limit.
        AddStringParameter(AnalyticsConstants.DescrKey, text.Length > 500 ? text[..500] : text, StringPostfixTypeLimit.LongString);
        return this;
    }
}
