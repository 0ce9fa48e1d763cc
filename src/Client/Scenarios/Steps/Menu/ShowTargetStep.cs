/*
 * Leads the player to tap one element of the interface. Run finds the target, and Point puts a
 * hand on it and calls Darken for the hard form or Listen for the soft one. Both lead to
 * OnTargetTapped, which completes the task that Run awaits next to a check for the target's
 * destruction. Run then calls OnEnd itself, and in the hard form finds the element again and
 * clicks its button.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Scenarios.Hand;
using Halden.Scenarios.Overlay;
using Halden.Ui;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Menu;

/// <summary>
/// Points at an element until it is tapped. The hard form darkens all else, takes every tap and passes the right one on;
/// the soft form only listens to the element's button.
/// </summary>
public sealed class ShowTargetStep : BaseScenarioStep
{
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly Pointers pointers = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;
    [ZInject] readonly Screen screen = null!;
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;

    readonly ShowTargetStepData data;
    /// <summary>
    /// Carries the tap from the handlers to Run. TrySetResult lets a second tap pass without an
    /// exception.
    /// </summary>
    readonly TaskCompletionSource tap = new();
    TutorialHandView? hand;
    RectTransform target = null!;
    Button? button;
    Pointer? lastPointer;

    [DataName("hard_target")]
    public ShowTargetStep(ShowTargetStepData data) => this.data = data;

    [DataName("soft_target")]
    public ShowTargetStep(SoftTargetStepData data) => this.data = data;

    /// <summary>
    /// The match's record is copied into the menu's. Its root stays empty, so the target is looked
    /// up among the registered elements, and the form is the hard one.
    /// </summary>
    [DataName("ShowTarget")]
    public ShowTargetStep(ShowTargetCombatStepData data) =>
        this.data = new() { targetId = data.targetId, highlight = data.highlight, hideSubEffect = data.hideSubEffect };

    bool HasFade => data is not SoftTargetStepData;

    protected override async Task<Result> Run(CancellationToken token)
    {
        target = await FindTarget(token);
        Point();
        // WhenAny itself does not throw; the second await unwraps the task that finished, so a
        // cancelled wait surfaces here.
        await await Task.WhenAny(tap.Task, Wait.Until(() => target.Object.IsDestroyed, token));
        // The fade and the hand go before the click is passed on, so the button's handlers run
        // without them.
        OnEnd();
        // If the tap has come and the target is destroyed as well, the tap counts.
        if (!tap.Task.IsCompleted) return Lose();
        if (!HasFade) return Result.Success; // Without a fade the tap has reached the button itself.

        // A list may have made its items anew since the step began.
        var found = await FindTarget(token);
        if (found.Object.IsDestroyed) return Lose();
        // A hard target needs no button: without one nothing is clicked and the step still
        // succeeds.
        FindButton(found)?.Click();
        return Result.Success;
    }

    protected override void OnEnd()
    {
        // The hand also serves as a flag. It is null before Point and after the first clean-up, so
        // a second call does nothing.
        if (hand == null) return;
        if (HasFade)
        {
            pointers.Pressed -= OnPressed;
            tutorialPresenter.RemoveAperture(target);
            tutorialPresenter.DisableFade(hand.Object);
        }
        button?.Clicked -= OnTargetTapped;
        hand.Object.Destroy();
        hand = null;
    }

    /// <summary>
    /// Without a root the id alone is looked up; with one, the locator also gets the part and the
    /// item to scroll to.
    /// </summary>
    async Task<RectTransform> FindTarget(CancellationToken token) => data.rootId == ""
        ? scenarioService.GetUIElement(data.targetId)
        : await scenarioService.GetUIElement(data.rootId, data.targetId, data.subTargetId, data.autoScroll, token);

    void Point()
    {
        // With a root the subtarget is already part of the search in FindTarget, so a second arrow
        // is possible only without one.
        var subTarget = data is { rootId: "", subTargetId: not "" } ? scenarioService.GetUIElement(data.subTargetId) : null;
        hand = TheGame.InstantiateBlueprint<TutorialHandView>(TutorialHandView.Key, guiController.GetRoot(UILayerEnum.Tooltips)!.Object);
        hand.ToggleRaycast(false);
        if (HasFade) Darken(hand);
        else Listen(hand);
        if (data.hideSubEffect) hand.SetUIPointer(target);
        else hand.SetUIPointer(target, subTarget);
    }

    void Darken(TutorialHandView lifted)
    {
        pointers.Pressed += OnPressed;
        tutorialPresenter.CreateAperture(target, data.highlight == ShowTargetStepData.HighlightTypeEnum.Circle);
        tutorialPresenter.EnableFade(lifted.Object, OnOverlayTapped);
    }

    /// <summary>As a child of its target the hand is hidden, covered and scrolled with it.</summary>
    void Listen(TutorialHandView follower)
    {
        // The soft form depends on the button's own event, so a target without a button is an
        // error here.
        button = FindButton(target) ?? throw new ArgumentException("Failed to handle clicks: No button for " + target.Object.Name);
        button.Clicked += OnTargetTapped;
        follower.Object.MoveTo(target.Object, keepPlace: true);
    }

    /// <summary>
    /// The overlay's callback brings no position, so the latest press is kept for it.
    /// </summary>
    void OnPressed(Pointer pointer) => lastPointer = pointer;

    void OnOverlayTapped()
    {
        if (lastPointer == null) return;
        var point = screen.ToWorld(lastPointer.Position);
        // Clamp returns the point unchanged only within the rectangle, edges included. With
        // corners (0, 0) and (100, 50), the point (120, 20) becomes (100, 20) and is ignored,
        // while (100, 20) stays equal and counts as a tap.
        if (Vector2.Clamp(point, target.Corner(0), target.Corner(2)) == point) OnTargetTapped();
    }

    void OnTargetTapped() => tap.TrySetResult();

    static Button? FindButton(RectTransform element) => element.Object.Get<Button>() ?? element.Object.GetBelow<Button>().FirstOrDefault();

    static Result Lose()
    {
        EngineConsole.Log("No click, target destroyed");
        return Result.Failed;
    }
}
