using System.Globalization;

namespace Quillfen.Kinlay.Common;

/// <summary>The account library's own door to the log. Never hand it a token, a receipt or a device id.</summary>
public static class Log
{
    public static KinlayLoggerSettings Settings { get; } = new();

    /// <summary>Where the lines go.</summary>
    public static IKinlayLogger Logger
    {
        get => field ??= new EngineKinlayLogger();
        set;
    }

    public static void Trace(string? message, params object?[] context)
    {
        if (Settings.ShouldTrace) Logger.LogInfo(Settings.Tag, Format(message, context));
    }

    public static void Trace(object? message) => Trace(message?.ToString());

    public static void Debug(object? value)
    {
        if (Settings.ShouldDebug) Logger.LogDebug(Settings.Tag, TextOf(value));
    }

    public static void Warning(string? message, params object?[] context)
    {
        if (Settings.WarningsAsErrors) Error(message, context);
        else Logger.LogWarning(Settings.Tag, Format(message, context));
    }

    public static void Error(string? message, params object?[] context)
    {
        if (Settings.ShouldThrow) Logger.LogError(Settings.Tag, Format(message, context));
        else Trace("Error: " + message, context);
    }

    public static void Exception(Exception? error, string? message = null, params object?[] context)
    {
        string text = error?.ToString() ?? "null";
        if (Settings.ShouldThrow) Logger.LogException(Settings.Tag, (message == null ? "" : Format(message, context) + Environment.NewLine) + text);
        else Trace("Exception: " + text);
    }

    /// <summary>Logs an error when the check fails. It does not throw.</summary>
    public static bool Assert(bool holds, string? message = null, params object?[] context)
    {
        if (!holds) Error("Assertion failed!" + (message == null ? "" : " " + message), context);
        return holds;
    }

    public static bool AssertFalse(bool value, string? message = null, params object?[] context) => Assert(!value, message, context);
    public static bool AssertNotNull(object? value, string? message = null, params object?[] context) => Assert(value != null, message, context);
    public static bool AssertNull(object? value, string? message = null, params object?[] context) => Assert(value == null, message, context);
    public static bool AssertNotNullOrEmpty(string? value, string? message = null, params object?[] context) =>
        Assert(!string.IsNullOrEmpty(value), message, context);
    public static bool AssertNullOrEmpty(string? value, string? message = null, params object?[] context) =>
        Assert(string.IsNullOrEmpty(value), message, context);

    static string Format(string? message, object?[] context) =>
        string.IsNullOrEmpty(message) ? "" : context.Length == 0 ? message : string.Format(CultureInfo.InvariantCulture, message, [.. context.Select(TextOf)]);

    static string TextOf(object? value)
    {
        try
        {
            return Tools.JSONSerialize(value) ?? "null";
        }
        catch (Newtonsoft.Json.JsonException)
        {
            return value!.ToString() ?? "";
        }
    }
}
