using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Guilds.Commands;

static class StrictEnums
{
    /// <summary>The parser also takes a member's own name. Here only data names count: the role "Admin" makes no owner.</summary>
    /// <param name="parsed">What the parser has made of the value; it stays unless that is a text.</param>
    public static T ByDataName<T>(this DataParser parser, JToken? value, T parsed) where T : struct, Enum =>
        value is JValue { Value: string text } ? parser.ParseEnum<T>(text) : parsed;
}
