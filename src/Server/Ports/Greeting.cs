using System.Security.Cryptography;
using System.Text;
using Engine;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Ports;

/// <summary>
/// How a game makes sure who listens on a port before it sends a login there.
/// The server signs the game's challenge with a key in its folder, which only their common user can read.
/// </summary>
public sealed class Greeting
{
    const string path = "/greeting/", name = "Brindle server ";
    const int keySize = 32;
    // Its connections stay open between two greetings, by which the server knows that this game still runs.
    static readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false, AllowAutoRedirect = false })
    {
        Timeout = TimeSpan.FromSeconds(5),
        MaxResponseContentBufferSize = 1000,
    };

    readonly PlayerFolder folder;

    public Greeting(ServerFolder serverFolder) => folder = new(serverFolder.Path);

    /// <param name="serverFolder">
    /// The folder of the only server that is accepted; null when any server of this game will do.
    /// </param>
    public static async Task<bool> IsAnsweredAt(Uri address, string? serverFolder)
    {
        string challenge = RandomNumberGenerator.GetHexString(32);
        try
        {
            string answer = Encoding.UTF8.GetString(await http.GetByteArrayAsync(new Uri(address, path + challenge)));
            if (serverFolder == null) return answer.StartsWith(name, StringComparison.Ordinal);
            return Directory.Exists(serverFolder) && FindKey(new(serverFolder)) is { } key && answer == Sign(key, challenge);
        }
        catch (Exception error) when (error is HttpRequestException or TaskCanceledException)
        {
            return false;
        }
    }

    [Serves(path)]
    HttpResponse Greet(HttpRequest request)
    {
        if (FindKey(folder) is not { } key)
        {
            key = RandomNumberGenerator.GetBytes(keySize);
            folder.Write(ServerFolder.KeyFile, key);
        }
        return new(request, 200, HttpBody.Text(Sign(key, request.Uri.AbsolutePath[path.Length..])));
    }

    /// <summary>Null also for one that is damaged or locked: the server then makes another, since nothing else hangs on it.</summary>
    static byte[]? FindKey(PlayerFolder folder)
    {
        try
        {
            return folder.Read(ServerFolder.KeyFile) is { Length: keySize } key ? key : null;
        }
        catch (BlockedFileException)
        {
            return null;
        }
    }

    static string Sign(byte[] key, string challenge) => name + Convert.ToHexString(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(challenge)));
}
