/*
 * Shows the player's rating beside a countdown to the end or the start of the top league season.
 * Show stores the season's state and target time and draws at once through Tick, which then keeps
 * the time and its colour current. Show must come first, as Tick counts toward the time it stores.
 */
using Engine;
using Halden.Common;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.TrophyRoad;

/// <summary>The gate to the top leagues: the player's rating, and the time until their season ends or begins.</summary>
sealed class TopLeaguePanel : Widget, ITickable
{
    /// <summary>
    /// In seconds, so the last six minutes.
    /// </summary>
    const float warningTime = 360;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Text topLeagueRatingLabel = Label("", 44), topLeagueTimeLeftLabel = Label("", 44);
    readonly Text topLeagueTimeDescLabel = Small("", Colors.Cream, 28);
    bool isActive;
    float endRealTime;
    int shownSeconds = -1;

    public void Show(int rating, bool isSeasonActive, float realTime)
    {
        isActive = isSeasonActive;
        endRealTime = realTime;
        // The seconds left are never negative, so -1 matches none of them and makes Tick write the
        // text even if the number is the same as before.
        shownSeconds = -1;
        topLeagueRatingLabel.Value = GuiHelpers.ToNumberString(rating);
        topLeagueTimeDescLabel.Value = localizationService.LocalizedOrKey(isActive ? "trophyroad_top_league_reset" : "trophyroad_top_league_next");
        Tick();
    }

    /// <summary>The last minutes of a season blink.</summary>
    public void Tick()
    {
        float left = Math.Max(0, endRealTime - (float)clock.Real);
        // Only a running season blinks: at 360 seconds left the colour is steady, at 359 it
        // swings. A countdown to the next start stays steady.
        float warning = isActive && left < warningTime ? Ease.PingPong(2 * clock.Scaled) : 0;
        SKColor color = Motions.Blend(Colors.Cream, Colors.Neutral, warning);
        if (topLeagueTimeLeftLabel.Color != color) topLeagueTimeLeftLabel.Color = color;
        // The text is formatted only when the whole second changes: 59.8 and 59.1 both count as
        // 59. The colour is set above this return because it changes between seconds.
        if (shownSeconds == (int)left) return;
        shownSeconds = (int)left;
        topLeagueTimeLeftLabel.Value = Helper.GetTimeLocalizedFormat(left, localizationService);
    }

    protected override Component Build()
    {
        var rating = Column(2,
            Row(0, Small("trophyroad_top_leagues", Colors.Cream, 28), Space()),
            Row(10, Icon("trophy", 42), topLeagueRatingLabel, Space()));
        var time = Column(2, Row(0, Space(), topLeagueTimeDescLabel), Row(10, Space(), Icon("timer", 42), topLeagueTimeLeftLabel));
        return Row(24, Icon("crown", 96), rating.Grow(), time).Pad(36, 0, 40, 0).On(SeasonPlate()).Size(1016, 150);
    }
}
