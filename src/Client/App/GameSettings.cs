using System.Numerics;
using Engine;
using Halden.SignIn;
using Halden.Ui.Kit;
using Newtonsoft.Json;
using Quillfen.Kinlay.Providers;
using Quillfen.Stratum.Logging;
using SkiaSharp;

namespace Halden.App;

/// <summary>Every value of the game that is set once and not by the server. Templates are named by their keys.</summary>
public sealed partial class GameSettings
{
    /// <summary>What the account service said at the last sign-in.</summary>
    public WyKinProjectData? ProjectData { get; private set; }
    public void SetProjectData(WyKinProjectData projectData) => ProjectData = projectData;

    /// <summary>Reads what no code should hold from a file of the game, and from one of the player's that replaces parts of it.</summary>
    public static GameSettings Load(PlayerFolder folder)
    {
        const string file = "settings.json";
        string shipped = Assets.Text("settings") ?? "{}";
        try
        {
            return Read(shipped, folder.ReadText(file) ?? "{}");
        }
        catch (Exception error) when (error is JsonException or IOException)
        {
            // It stays where it is, since only the player writes it.
            EngineConsole.LogError($"{folder.PathOf(file)} does not count: {error.Message}");
            return Read(shipped);
        }
    }

    static GameSettings Read(params string[] files)
    {
        var settings = new GameSettings();
        foreach (string file in files) JsonConvert.PopulateObject(file, settings);
        return settings;
    }

    public LocalServerSettings connectionSettings = new();

    // The program
    /// <summary>After a pause of more seconds than these the game begins anew.</summary>
    public float holdRestartTime = 10;
    /// <summary>Allows the switch "logs".</summary>
    public bool logToFile;
    public float statisticSendFpsUnscaledInterval = 5;
    public string mailAddress = "", messageSubject = "message_subject_key", messageBodyKey = "message_body_key";
    /// <summary>The store's ids of all that is sold for money.</summary>
    public string[] initSku = [];
    /// <summary>Buys through the old billing plug-in.</summary>
    public bool useOldPayment;
    /// <summary>Names the game to the advert network.</summary>
    public string adsAppKey = "";
    /// <summary>Names the game to the attribution service.</summary>
    public string adjustAppToken = "";
    /// <summary>Where a new version can be had.</summary>
    public string storePage = "";

    // Developer mode
    public string fakeSnId = "";
    public SignInRoute signInRoute;
    public bool chooseDeviceId;
    public string[] debugPoolDeviceId = [];

    // Decks and matches
    public bool allCardsInDeck, checkMana;
    public int handSize = 4, deckSize = 16;
    /// <summary>Physics cells along the side of a map cell.</summary>
    public int physicsGridSize = 5;
    /// <summary>How far a survival unit swerves from its way, in cells: at least x, and less than y.</summary>
    public (int x, int y) maxDiff = (0, 6);
    public int breakTiles = 6;
    public int pveRoadFogClickableLevelNumber = 2;

    // Local notifications; hours, where it is time
    public int maxRepeatNotifications = 8;
    public float delayBetweenNotifications = 2, backToGameWeight = 5, sleepTimeMin, sleepTimeMax = 8;
    public bool backToGameRemoveInTheSleepTime;
    public float[] backToGameNotifications = [];

    // Looks
    /// <summary>The colours of the sides in the world, where light changes them. The interface has colours of its own.</summary>
    public SKColor playerColor = Colors.Of("#2F80FF"), enemyColor = Colors.Of("#FA3E3E"), neutralColor = Colors.Of("#FFC62E");
    public float buttonAnimationScale = .9f;
    public Vector2 buttonAnimationOffset = new(0, -2);
    /// <summary>Between the pages of the main window.</summary>
    public float mainScrollSpacing = 100;
}
