namespace Quillfen.Kinlay.Viral;

/// <summary>For links that are made before anybody is signed in: the value always stands in the text.</summary>
public static class PayloadSerializerInPlace
{
    public static string? Serialize(object? input) => PayloadSerializer.SerizalizeInPlace(input);
}
