/*
 * Body formats, kept in the low four flag bits, so values must stay within 0 to 15.
 */
namespace Quillfen.Network.Packages;

public enum WSupportedFormats
{
    Raw = 0,
    Json = 1,
    Protobuf = 2,
}
