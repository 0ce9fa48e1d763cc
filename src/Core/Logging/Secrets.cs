using System.Text.RegularExpressions;

namespace Quillfen.Stratum.Logging;

/// <summary>Hides what would let a reader of the log play or pay as somebody else, and what players write in a chat.</summary>
public static partial class Secrets
{
    /// <summary>
    /// Replaces the values of all secret names by asterisks:
    /// in JSON of any depth, whole or broken, also inside a quoted text, and in queries.
    /// </summary>
    public static string Mask(string text) => Named.Replace(text, "${name}${quote}***${quote}");

    [GeneratedRegex("""
        (?<name>
            (?: match_key | request_auth | device_id | originalJson | signature | \bsid | \bsig | (?:token|receipt)\w*
                | (?<=")message(?=\\*")
                | \bticket (?=\\*") | advertising_id | adjust_id | \bidf[av]
                | (?<=[?&\x23]) (?:code|state) | (?<=") (?:code|state) (?=\\*"\s*:\s*\\*")
            )
            (?<quote> \\*" )?  \s* [:=] \s*
        )
        (?:
            (?<text> \\*" ) .*? (?: (?<!\\)\k<text> | $ )                                # a text, up to the same quote
            | \{ (?> [^{}]+ | (?<open>\{) | (?<-open>\}) )* (?(open)(?!)) \}             # an object
            | [^\s,&}\]]+                                                                # a number or a part of a query
        )
        """, RegexOptions.IgnorePatternWhitespace | RegexOptions.IgnoreCase | RegexOptions.CultureInvariant | RegexOptions.Singleline)]
    static partial Regex Named { get; }
}
