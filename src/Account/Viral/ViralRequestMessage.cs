/*
 * Models a message with its attachments and links, whose payloads exist twice: as the JSON value
 * and as the text that is sent. ViralMessageNormalizer writes the text from the value and alters
 * the message while doing so. Clone gives a copy that can be altered without touching the source.
 */
using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Viral;

/// <summary>A message to people at a social network. Its payloads come back when they open the game from it.</summary>
public sealed class ViralRequestMessage
{
    public string? Title { get; set; }
    public string? Text { get; set; }
    public JToken? Payload { get; set; }
    public string? SerializedPayload { get; set; }
    public ViralRequestAttachment[]? Attachments { get; set; }
    public ViralRequestLink[]? Links { get; set; }

    public ViralRequestMessage Clone()
    {
        // MemberwiseClone copies references only, so the payload, the arrays and their elements
        // are copied one by one below. Strings cannot change and may be shared.
        var copy = (ViralRequestMessage)MemberwiseClone();
        copy.Payload = Payload?.DeepClone();
        // Null stays null, for the array as for an element in it, so the copy has the same shape.
        copy.Attachments = Attachments == null ? null : [.. Attachments.Select(one => one?.Clone()!)];
        copy.Links = Links == null ? null : [.. Links.Select(one => one?.Clone()!)];
        return copy;
    }
}

/// <summary>What of a message may carry a payload of its own.</summary>
public abstract class ViralRequestPart
{
    public JToken? Payload { get; set; }
    public string? SerializedPayload { get; set; }
}

public enum ViralRequestAttachmentType
{
    IMAGE = 0,
}

public sealed class ViralRequestAttachment : ViralRequestPart
{
    public ViralRequestAttachmentImage[]? Images { get; set; }
    public string? Title { get; set; }
    public ViralRequestAttachmentType Type { get; set; }
    public string? Caption { get; set; }
    public int Width { get; set; }
    public int Height { get; set; }

    public ViralRequestAttachment Clone()
    {
        var copy = (ViralRequestAttachment)MemberwiseClone();
        copy.Payload = Payload?.DeepClone();
        // The empty with expression makes a new record with equal values.
        copy.Images = Images == null ? null : [.. Images.Select(image => image == null ? null! : image with { })];
        return copy;
    }
}

public sealed record ViralRequestAttachmentImage(string? Url, string? ImageExtId, int Width, int Height);

public sealed class ViralRequestLink : ViralRequestPart
{
    public string? Url { get; set; }
    public string? Text { get; set; }

    public ViralRequestLink Clone()
    {
        var copy = (ViralRequestLink)MemberwiseClone();
        copy.Payload = Payload?.DeepClone();
        return copy;
    }
}
