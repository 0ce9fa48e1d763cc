/*
 * Carries a moment as decimal text in the body, with the mapper converting to and from Unix
 * milliseconds.
 */
using System.Globalization;
using System.Text;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.Fronts;

/// <summary>The server's time.</summary>
public sealed class FrontTimeMessage(DateTimeOffset time) : IWMessage
{
    public readonly DateTimeOffset time = time;

    public override string ToString() => $"FrontTimeMessage: time:{time}";
}

/// <summary>As text: milliseconds since 1970.</summary>
public sealed class FrontTimeMessageMapper() : SingleMessageMapper<FrontTimeMessage>("front.time")
{
    /// <summary>
    /// Half a second past the epoch becomes "500". The offset and anything finer than a millisecond
    /// are lost, so the moment comes back in UTC.
    /// </summary>
    protected override void Serialize(FrontTimeMessage message, WPackageBuilder payload) =>
        payload.SetBody(Encoding.UTF8.GetBytes(message.time.ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture)), WSupportedFormats.Raw);

    /// <summary>
    /// Only an empty body gives a MessageMappingException; text that is not a number fails in
    /// long.Parse with a FormatException.
    /// </summary>
    protected override FrontTimeMessage Deserialize(MessageData data) =>
        data.Body.IsEmpty
            ? throw new MessageMappingException("Null time-stamp data for FrontTimeMessage")
            : new(DateTimeOffset.FromUnixTimeMilliseconds(long.Parse(data.Text, CultureInfo.InvariantCulture)));
}
