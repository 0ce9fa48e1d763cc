using Engine;
using Halden.App;
using Halden.Developer.Log;
using Halden.Developer.Panel;
using Halden.SignIn;
using Halden.Ui;
using Newtonsoft.Json;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Developer;

/// <summary>The ways into the console: F12 and the corner key. They exist once the game and its server are both in developer mode.</summary>
public sealed class DeveloperTools : IInitializable, IDisposable, IDefaultBindGlobal
{
    public const string TestPagePath = "/s/test/test.html", ReminderDelaysKey = "debug_notifications";
    /// <summary>Hours. Far longer ones would lead beyond the end of the calendar.</summary>
    public const int LongestReminderDelay = 365 * 24;

    [ZInject] readonly DebugPresenter debugPresenter = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly IKinlayConnect kinlayConnect = null!;
    [ZInject] readonly Keyboard keyboard = null!;
    [ZInject] readonly LogPresenter logPresenter = null!;
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly Scope scope = null!;
    DebugButton? entry;

    /// <summary>The hours that "Often Notifs" has stored; null where the settings hold.</summary>
    public float[]? ReminderDelays
    {
        get
        {
            if (!IsDeveloperMode) return null;
            try
            {
                float[]? delays = JsonConvert.DeserializeObject<float[]>(preferences.GetText(ReminderDelaysKey));
                return delays != null && delays.All(IsReminderDelay) ? delays : null;
            }
            catch (JsonException)
            {
                return null;
            }
        }
    }

    bool IsDeveloperMode => settings.connectionSettings.IsDeveloperMode;

    public static bool IsReminderDelay(float hours) => hours is >= 0 and <= LongestReminderDelay;

    public void Initialize()
    {
        eventDispatcher.Subscribe<OnSyncCompleted>(OnSyncCompleted);
        keyboard.ConsolePressed += ToggleConsole;
    }

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnSyncCompleted>(OnSyncCompleted);
        keyboard.ConsolePressed -= ToggleConsole;
    }

    void OnSyncCompleted()
    {
        if (!IsDeveloperMode || entry != null) return;
        if (kinlayConnect.manager is not { IsDevServer: true })
        {
            EngineConsole.LogWarning("There is no console: the server is not in developer mode");
            return;
        }
        var layer = guiController.GetRoot(UILayerEnum.Debug)!.Object;
        layer.Add(new DrawOrder(DrawOrder.Foreground)); // Also above what a lesson lifts out of the dark.
        entry = scope.Instantiate<DebugButton>("debug_button", layer).Fill();
        entry.Reveal();
    }

    void ToggleConsole()
    {
        if (logPresenter.IsShown) logPresenter.CloseWindow();
        if (debugPresenter.IsShown) debugPresenter.CloseWindow();
        else entry?.OnDebugClick();
    }
}
