/*
 * Makes a message fit the limits of a social network by changing it in place; a caller who still
 * needs the full message has to clone it first. Normalize shortens the texts and drops surplus
 * parts, then serializes the payloads that parts have of their own, and last the payload of the
 * message, which parts without one take over. That order matters, because the limit for the shared
 * payload depends on which parts are already served.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Capabilities;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Viral;

public interface IViralMessageNormalizer
{
    /// <summary>Changes the message until it fits.</summary>
    void Normalize(ViralRequestMessage request, ViralMessageFeatures? features);
}

/// <summary>Cuts a message to a network's limits and writes its payloads.</summary>
public sealed class ViralMessageNormalizer(IPayloadSerializer serializer) : IViralMessageNormalizer
{
    public void Normalize(ViralRequestMessage request, ViralMessageFeatures? features)
    {
        // Without known limits the message stays as it is, and no payload is serialized.
        if (features == null) return;
        Log.Trace($"Serializing request:\n{Tools.JSONSerialize(request)}\nWith features:\n{Tools.JSONSerialize(features)}");
        request.Title = Truncate(request.Title, features.MaxTitle);
        request.Text = Truncate(request.Text, features.MaxText);
        // Surplus parts go before payloads are written, so none is serialized, and perhaps
        // uploaded, for a part that is not sent. Null becomes an empty array, on which the later
        // steps rely.
        request.Attachments = [.. (request.Attachments ?? []).Take(features.Attachment.MaxCount)];
        request.Links = [.. (request.Links ?? []).Take(features.Link.MaxCount)];
        foreach (var attachment in request.Attachments) attachment.Caption = Truncate(attachment.Caption, features.Attachment.MaxCaption);
        foreach (var link in request.Links) link.Text = Truncate(link.Text, features.Link.MaxText);
        WriteOwnPayloads(request.Attachments, features.Attachment.MaxPayload);
        WriteOwnPayloads(request.Links, features.Link.MaxPayload);
        if (request.Payload != null && features.MaxPayload > 0) WriteSharedPayload(request, request.Payload, features);
        Log.Trace("Result of normalization:\n" + RequestToString(request));
    }

    /// <param name="maxChars">Below 1 there is no limit.</param>
    public static string? Truncate(string? text, int maxChars) =>
        text == null || maxChars < 1 || text.Length <= maxChars ? text : maxChars > 2 ? text[..(maxChars - 3)] + "..." : "";

    public static string RequestToString(ViralRequestMessage request) => $"{Tools.JSONSerialize(request)}\nSerialized Payload:\n{request.SerializedPayload}";

    void WriteOwnPayloads(ViralRequestPart[] parts, int limit)
    {
        // A limit below 1 means here that these parts carry no payload, unlike in Truncate, where
        // it means no limit.
        if (limit < 1) return;
        foreach (var part in parts)
            if (part.Payload != null) part.SerializedPayload = serializer.Serialize(part.Payload, limit);
    }

    /// <summary>The parts without a payload of their own carry the message's, so it has to fit them as well.</summary>
    void WriteSharedPayload(ViralRequestMessage request, JToken payload, ViralMessageFeatures features)
    {
        int LimitOf(ViralRequestPart[] parts, int limit)
        {
            // All is true for an empty array, so a kind of part that is absent does not narrow the
            // limit.
            bool isUnlimited = limit < 1 || parts.All(part => !string.IsNullOrEmpty(part.SerializedPayload));
            return isUnlimited ? features.MaxPayload : limit;
        }
        int linkLimit = LimitOf(request.Links!, features.Link.MaxPayload);
        int attachmentLimit = LimitOf(request.Attachments!, features.Attachment.MaxPayload);
        // The same text goes into the message and its parts, so the strictest limit decides. With
        // 200 for the message, 64 for links, one link without a payload and no attachments, it is
        // min(200, 64, 200) = 64.
        int limit = Math.Min(features.MaxPayload, Math.Min(linkLimit, attachmentLimit));
        request.SerializedPayload = serializer.Serialize(payload, limit);

        List<ViralRequestPart> sharing = [];
        if (features.Attachment.MaxPayload > 0) sharing.AddRange(request.Attachments!);
        if (features.Link.MaxPayload > 0) sharing.AddRange(request.Links!);
        // A part with its own payload keeps it, even when that serialized to nothing.
        foreach (var part in sharing.Where(part => part.Payload == null))
        {
            part.Payload = payload;
            part.SerializedPayload = request.SerializedPayload;
        }
    }
}
