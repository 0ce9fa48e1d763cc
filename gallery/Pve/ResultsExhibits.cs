/*
 * Shows the results window and the rewards window of a survival match with made-up figures. The
 * results exhibits share one path: the state before the match is set, then the state at its end,
 * and only then is the window loaded.
 */
using Halden.Common;
using Halden.Data;
using Halden.Pve.Results;

namespace Gallery.Pve;

static class ResultsExhibits
{
    [Exhibit("survival_won", After = 2.4)]
    static Task Won(GameSurvivalResultsPresenter results) => Show(results, GameResultEnum.Win, 300);

    [Exhibit("survival_results", typeof(GameSurvivalResultsView), After = 10)]
    static Task Goals(GameSurvivalResultsPresenter results) => Show(results, GameResultEnum.Win, 300);

    [Exhibit("survival_cards", typeof(GameSurvivalResultsRewardsView))]
    static Task Cards(GameSurvivalResultsRewardsPresenter rewards) =>
        rewards.LoadOrShowWindow(
            "", null, [new(new CardId("archer"), 4), new(new CardId("mage"), 4), new(new CardId("cannon"), 2)], default);

    static Task Show(GameSurvivalResultsPresenter results, GameResultEnum result, float seconds)
    {
        results.SetStartState("pond", bestTime: 140, explored: .3f, defeatedCamps: 1, maxCamps: 3);
        // The 300 seconds serve as match time and best time alike, against 140 before. Explored
        // goes from .3 to .82, while the camps stay at 1 of 3.
        results.SetEndState(result, seconds, bestTime: seconds, explored: .82f, defeatedCamps: 1);
        return results.LoadAndShowWindow(default);
    }
}
