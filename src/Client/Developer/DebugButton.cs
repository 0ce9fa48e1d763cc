/*
 * Shows a key that opens the debug window, with texts for latency and version beside it. Events
 * feed its state: latency updates set the number, and game start and end switch whether
 * GetDebugText adds the match details. Created subscribes to them and Destroyed must drop the same
 * four, while the click handler follows Enabled and Disabled. The key stays inactive from Created
 * until Reveal is called.
 */
using System.Numerics;
using Engine;
using Halden.Data.Profile;
using Halden.Developer.Panel;
using Halden.Match;
using Halden.SignIn;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer;

/// <summary>The small key in a corner that opens the console. It begins hidden.</summary>
[Template("debug_button")]
public sealed class DebugButton : Widget, ITickable
{
    const float size = 56, margin = 4;

    [ZInject] readonly DebugPresenter debugPresenter = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly UserController userController = null!;

    readonly KitButton debugButton = new KitButton(Tone.Slate, Icon("settings", 32)).Size(size, size);
    readonly Text ping = Outlined("", 18), version = Outlined(Engine.App.Version, 18, Colors.Sentence);
    int pingValue;
    /// <summary>
    /// True between the start and the end of a game, whatever the name suggests.
    /// </summary>
    bool showLobby;

    public void Reveal() => debugButton.Object.Active = true;

    /// <summary>
    /// The window's loading is tied to the life of this object and is not awaited.
    /// </summary>
    public void OnDebugClick() => debugPresenter.LoadAndShowWindow(Object.Life).Forget();

    public string GetDebugText()
    {
        string player = $"{userController.UserId} {KinlayConnect.currentHost}";
        // Both conditions are needed: outside a game, or without match info, only the user and the
        // host are given.
        if (!showLobby || !gameService.HasMatchInfo) return player;
        return $"{player}   {gameService.ServerAddress} {gameService.Backend} Ping:{pingValue}";
    }

    public void Tick()
    {
        // Keeps this object last among its siblings, even when others are added later: with five
        // children its index becomes 4. The index is written only when it differs.
        int last = Object.Parent!.Children.Count - 1;
        if (Object.Index != last) Object.Index = last;
        // Clears only the label; the latency stays in pingValue, where GetDebugText reads it.
        ping.Value = "";
    }

    protected override Component Build()
    {
        var corner = Column(2, ping, version, debugButton).Align(0, 0).Pin(0, 0, margin, margin);
        corner.Rect.Pivot = Vector2.Zero;
        return Layers(corner);
    }

    protected override void Created()
    {
        eventDispatcher.Subscribe<OnLatencyUpdate>(OnLatencyUpdate);
        eventDispatcher.Subscribe<OnHideDebugView>(HideLabels);
        eventDispatcher.Subscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Subscribe<OnGameEnd>(OnGameEnd);
        // Only the key is switched off, not the whole widget, so the texts are unaffected and
        // Reveal has one object to turn on.
        debugButton.Object.Active = false;
    }

    protected override void Destroyed()
    {
        eventDispatcher.Unsubscribe<OnLatencyUpdate>(OnLatencyUpdate);
        eventDispatcher.Unsubscribe<OnHideDebugView>(HideLabels);
        eventDispatcher.Unsubscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Unsubscribe<OnGameEnd>(OnGameEnd);
    }

    protected override void Enabled() => debugButton.Clicked += OnDebugClick;
    protected override void Disabled() => debugButton.Clicked -= OnDebugClick;

    void OnLatencyUpdate(OnLatencyUpdate update) => pingValue = update.Latency;
    void OnGameStarted() => showLobby = true;
    void OnGameEnd() => showLobby = false;

    void HideLabels()
    {
        ping.Object.Active = false;
        version.Object.Active = false;
    }

    /// <summary>Hides the texts beside the key, as for a screenshot.</summary>
    public sealed class OnHideDebugView;
}
