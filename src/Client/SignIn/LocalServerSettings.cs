using Newtonsoft.Json;

namespace Halden.SignIn;

/// <summary>Which backend this build talks to.</summary>
public sealed class LocalServerSettings
{
    public const string PROD_BUILD_NAME = "prod", PRE_BUILD_NAME = "pre", DEV_BUILD_NAME = "dev";

    public string current = DEV_BUILD_NAME;
    /// <summary>Above 0 in developer mode. The command line sets it, and no settings file can.</summary>
    [JsonIgnore] public int debug;
    public Sandbox sandbox = new();
    public int kinAppId, kinAndroidAppId, kinAppleIdAppId;
    public int kinProjectId;
    public string clientType = "";
    /// <summary>Of the sockets to a match, unless that is fought on the plain local server.</summary>
    public string combatScheme = "wss";
    public int reconnectLobbyCount = 3;
    /// <summary>What the game's servers expect beside the player's authorization. A secret: it never goes into a log.</summary>
    public string someExtra = "";

    /// <summary>Only then does the game offer cheats, and sign-ins that prove nothing, such as that of the fake network.</summary>
    public bool IsDeveloperMode => debug > 0;

    public LocalServerSettings Clone() => (LocalServerSettings)MemberwiseClone();

    /// <summary>The backend's sandboxes and the one in use; its text is that one's name, or null.</summary>
    public sealed class Sandbox
    {
        public int index = -1;
        public string[] sandboxes = [];

        public override string? ToString() => index >= 0 && index < sandboxes.Length ? sandboxes[index] : null;
    }
}
