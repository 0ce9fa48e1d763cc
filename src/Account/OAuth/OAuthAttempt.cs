using System.Security.Cryptography;
using System.Text;
using System.Web;

namespace Quillfen.Kinlay.OAuth;

/// <summary>One visit to a sign-in page. Its state holds a random value, by which its answer is told from a forged or an old one.</summary>
sealed class OAuthAttempt
{
    readonly string state;

    public OAuthAttempt(OAuthConnectionSettings connection)
    {
        string proof = "proof=" + RandomNumberGenerator.GetHexString(32, lowercase: true);
        state = connection.State == null ? proof : $"{connection.State}&{proof}";
        Connection = connection.Clone();
        Connection.State = state;
        Address = OAuthUtilities.BuildOAuthUri(Connection);
    }

    public OAuthConnectionSettings Connection { get; }
    public string Address { get; }

    public bool IsAnsweredBy(Uri answer)
    {
        string given = StateIn(answer.Fragment) ?? StateIn(answer.Query) ?? "";
        return CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(given), Encoding.UTF8.GetBytes(state));
    }

    static string? StateIn(string pairs) => HttpUtility.ParseQueryString(pairs.TrimStart('#'))["state"];
}
