/*
 * Writes bytes as lowercase hexadecimal digits without separators: 10 and 255 give "0aff".
 */
namespace Quillfen.Stratum.Utils;

public static class ByteArrayExtensions
{
    public static string ToPrettyString(this byte[] bytes) => Convert.ToHexStringLower(bytes);
}
