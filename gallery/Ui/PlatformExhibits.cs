using Halden.Services.Ads;
using Halden.Services.Ads.Practice;
using Halden.Ui;

namespace Gallery.Ui;

/// <summary>The windows that stand in for those of a phone.</summary>
static class PlatformExhibits
{
    [Exhibit("practice_film", After = 1.6)]
    static void Film(PlatformWindows windows) => windows.Open<PracticeFilmView>("practice_film");

    [Exhibit("ads_popup")]
    static Task AdsPopup(AdsPopupPresenter presenter) => presenter.LoadAndShowWindow("chest_film", default, default);
}
