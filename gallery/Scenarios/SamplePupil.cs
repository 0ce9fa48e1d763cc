using System.Numerics;
using Engine;
using Halden.Data;
using Halden.Match.Hand;
using Halden.Net;
using Halden.Scenarios;
using Halden.Scenarios.Hand;
using Halden.Scenarios.Mascot;
using Halden.Scenarios.Overlay;
using Halden.Services.Localization;

namespace Gallery.Scenarios;

/// <summary>A newcomer who knows nothing but what the screen shows him, and does that with the mouse.</summary>
public sealed class SamplePupil(App app)
{
    /// <summary>The ways out of what a win, a prize and an upgrade open, from the uppermost window down.</summary>
    static readonly string[] exits =
    [
        "neutralButton", "guestLogin", "CardUpgradePopupView", "resultsContainer/confirmButton", "OpenChestRewardPopupView",
        "RewardsView/confirmButton", "leaveGameButton", "PvpRoadView/backButton",
    ];

    SceneObject Root => app.Screen.Object;

    /// <summary>What the mascot is saying; empty while it is silent.</summary>
    public string Speech => Root.GetBelow<MascotView>().FirstOrDefault()?.Object.Find("tooltipLabel")!.Get<Text>()!.Value ?? "";
    /// <summary>The pixel of the marked cell, while a card is asked for.</summary>
    public Vector2? MarkedCell => Root.GetBelow<CellSelection>().Select(mark => (Vector2?)Middle(mark.Object)).FirstOrDefault();

    /// <summary>None while it waits for the server's word.</summary>
    public GameCardView? AskedCard => Root.GetBelow<GameCardView>().FirstOrDefault(card => card.IsSelected);

    /// <summary>A lesson waits for him.</summary>
    public bool HasOrder => Root.GetBelow<TutorialHandView>().Any() || MarkedCell != null || app.Scope.Get<TutorialPresenter>().CatchesTaps;

    public bool Hears(string key) => Speech == app.Scope.Get<LocalizationService>().LocalizedOrKey(key);

    /// <summary>Starts the game anew as a guest, and obeys until he is where he shall be.</summary>
    public async Task BeginAndFollow(Func<bool> isThere)
    {
        await app.Scope.Get<ConnectionController>().Disconnect(default);
        app.Scope.Get<TutorialController>().SkipsLessons = false;
        app.Begin();
        while (!isThere())
        {
            Obey();
            await Wait.Seconds(.5, Timing.Unscaled);
        }
    }

    /// <summary>Does the one thing that is asked of him now, if any.</summary>
    public void Obey()
    {
        if (Root.GetBelow<TutorialHandView>().FirstOrDefault() is { } hand) Click(Middle(hand.Object.Find("tutorialTarget")!));
        else if (MarkedCell is { } cell && AskedCard is { } card) Drag(Middle(card.Object), cell);
        else if (app.Scope.Get<TutorialPresenter>().CatchesTaps) Click(app.Screen.Pixels / 2);
        else if (exits.Select(Root.Find).FirstOrDefault(exit => exit is { IsLive: true }) is { } exit) Click(Middle(exit));
    }

    public Vector2 Middle(SceneObject item) => app.Screen.ToPixels((item.Rect.Corner(0) + item.Rect.Corner(2)) / 2);

    public void Click(Vector2 pixel) => Drag(pixel, pixel);

    public void Drag(Vector2 from, Vector2 to)
    {
        app.Pointers.Down(Pointer.Mouse, from);
        app.Pointers.Up(Pointer.Mouse, to);
    }
}
