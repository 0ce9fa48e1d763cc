/*
 * Pictures the tutorial's stages. Most exhibits let a SamplePupil play the lessons from a new
 * guest game until a condition holds: a pointing hand is on the screen, or the mascot says a
 * certain text. The transition is shown without a pupil, straight over the main window.
 */
using Engine;
using Halden.Scenarios.Hand;
using Halden.Scenarios.Missions;
using Halden.Scenarios.Overlay;
using Halden.Scenarios.Transition;
using Halden.Ui.Kit;
using Halden.Ui.Main;

namespace Gallery.Scenarios;

static class LessonExhibits
{
    [Exhibit("lesson_target", typeof(TutorialView), After = 8)]
    static Task Target(App app) => new SamplePupil(app).BeginAndFollow(() => app.Screen.Object.GetBelow<TutorialHandView>().Any());

    [Exhibit("lesson_area", typeof(CombatTutorialView), After = 18)]
    static Task Area(App app) => FollowUntil(app, "first_battle_1");

    [Exhibit("lesson_card", After = 29.2)]
    static Task Card(App app) => FollowUntil(app, "first_battle_4");

    [Exhibit("lesson_transition", typeof(TutorialTransitionView), After = .45)]
    static async Task Transition(MainPresenter main, TutorialTransitionPresenter transition)
    {
        await main.LoadAndShowWindow(default);
        await transition.SafeLoadAndShowWindow(default);
        transition.ToggleTransition(true);
    }

    /// <summary>
    /// The text is a localization key, and the pupil compares its translation with the whole
    /// speech. He looks only every half second, between two actions.
    /// </summary>
    static Task FollowUntil(App app, string text)
    {
        var pupil = new SamplePupil(app);
        return pupil.BeginAndFollow(() => pupil.Hears(text));
    }
}
