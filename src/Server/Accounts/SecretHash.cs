using System.Security.Cryptography;
using System.Text;

namespace Server.Accounts;

/// <summary>What the database keeps in place of a login, a key or a token.</summary>
static class SecretHash
{
    public static string Of(string secret) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));
}
