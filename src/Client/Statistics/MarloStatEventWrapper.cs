/*
 * Collects the fields of one analytics event through chained setters and hands it over once. The
 * setters run through With, which applies the change at once and returns the same builder; most
 * texts pass SetText first, which leaves out empty ones and cuts long ones. Send passes the
 * builder itself to the callback, and MarloStatService uses the same setters there to add the
 * common fields before the event goes out.
 */
using System.Text;
using Quillfen.Kinlay.Analytics;
using Quillfen.Stratum.Logging;

namespace Halden.Statistics;

public static class StatFieldNames
{
    public const string Provider = "provider", DeviceId = "device_id";
}

/// <summary>Builds one event; it can be sent once.</summary>
/// <param name="sendCallback">Gets the builder, whether the session's data is to be used, and <paramref name="opponent"/>.</param>
public sealed class MarloStatEventWrapper(string type, bool opponent, Action<MarloStatEventWrapper, bool, bool> sendCallback)
{
    const string emptyText = "Can't send empty string";

    /// <summary>
    /// Null once the event has been sent.
    /// </summary>
    Action<MarloStatEventWrapper, bool, bool>? sendCallback = sendCallback;

    public ValidatedAnalyticsEvent AnalyticsEvent { get; } = new(type);

    /// <summary>An empty text is left out, a long one cut.</summary>
    public MarloStatEventWrapper SetString(string key, string? text) => SetText(key, text, StringPostfixTypeLimit.Pd16);
    /// <inheritdoc cref="SetString"/>
    public MarloStatEventWrapper SetCustomString(string key, string? text) => SetText(key, text, StringPostfixTypeLimit.String);

    /// <summary>
    /// Goes to the event as it stands, without the check for empty text and the cut that SetText
    /// makes.
    /// </summary>
    public MarloStatEventWrapper SetReason(string reason) => With(() => AnalyticsEvent.AddStringParameter("Reason", reason, StringPostfixTypeLimit.Td16));
    /// <summary>
    /// Unlike SetString, this throws on null instead of leaving the field out, so the caller must
    /// bring a substitute, as StatisticModel does with "undefined".
    /// </summary>
    public MarloStatEventWrapper SetPartner(string? partner) =>
        With(() => AnalyticsEvent.SetPartner(partner ?? throw new ArgumentException(emptyText)));
    public MarloStatEventWrapper SetInt(string key, int value) =>
        With(() => AnalyticsEvent.AddIntParameter(key, value, IntPostfixTypeLimit.i16, canOverride: true));
    public MarloStatEventWrapper SetUInt(string key, int value) => With(() => AnalyticsEvent.AddIntParameter(key, value, IntPostfixTypeLimit.ui16));
    public MarloStatEventWrapper SetUInt32(string key, uint value) => With(() => AnalyticsEvent.AddUInt32Parameter(key, value));
    public MarloStatEventWrapper SetLong(string key, long value) => With(() => AnalyticsEvent.AddLongParameter(key, value, LongPostfixTypeLimit.i64));
    public MarloStatEventWrapper SetULong(string key, long value) => With(() => AnalyticsEvent.AddLongParameter(key, value, LongPostfixTypeLimit.ui64));
    public MarloStatEventWrapper SetSite(string site) => With(() => AnalyticsEvent.SetSite(site));
    public MarloStatEventWrapper SetVisits(int visits) => With(() => AnalyticsEvent.SetVisits(visits));
    public MarloStatEventWrapper SetUid(string uid) => With(() => AnalyticsEvent.SetUid(uid));

    public MarloStatEventWrapper SetProvider(string? provider) => SetString(StatFieldNames.Provider, provider);

    /// <summary>
    /// An empty id is an error of the caller here and throws, while SetString would log it and go
    /// on.
    /// </summary>
    public MarloStatEventWrapper SetDeviceId(string? id) => string.IsNullOrEmpty(id)
        ? throw new ArgumentException(emptyText)
        : With(() => AnalyticsEvent.AddStringParameter(StatFieldNames.DeviceId, id, StringPostfixTypeLimit.String));

    public void Send(bool useSessionData = true)
    {
        // The field is cleared before the call, so a second Send does nothing, even one made from
        // within the callback.
        var send = sendCallback;
        sendCallback = null;
        send?.Invoke(this, useSessionData, opponent);
    }

    public override string ToString() => $"[{nameof(MarloStatEventWrapper)}] {AnalyticsEvent}";

    MarloStatEventWrapper SetText(string key, string? text, StringPostfixTypeLimit limit)
    {
        // An empty text costs only this field: the error is logged with its key, and the chain
        // goes on with the rest of the event.
        if (!string.IsNullOrEmpty(text)) return With(() => AnalyticsEvent.AddStringParameter(key, Cut(text), limit, canOverride: true));
        EngineConsole.LogError($"{emptyText}. Key {key}");
        return this;
    }

    MarloStatEventWrapper With(Action add)
    {
        add();
        return this;
    }

    /// <summary>The whole characters that fit.</summary>
    static string Cut(string text)
    {
        // The limit counts UTF-8 bytes, not characters. The encoder fills the room and tells how
        // many characters went in; the bytes themselves are not used. With room for 4 bytes,
        // "abcé" needs 5 and would come back as "abc".
        Span<byte> room = stackalloc byte[AnalyticsConstants.MaxStringLength];
        Encoding.UTF8.GetEncoder().Convert(text, room, flush: true, out int used, out _, out _);
        return text[..used];
    }
}
