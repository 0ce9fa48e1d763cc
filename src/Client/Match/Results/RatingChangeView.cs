/*
 * Shows the league, the rating and the change that a match made to it, above a bar for the way
 * through the league. Build lays out the fields once, and Show fills them. Every amount starts
 * from the rating in the profile, to which ShowWay adds the change itself, so Show has to run
 * before the profile takes the change in.
 */
using Engine;
using Halden.Data.Profile;
using Halden.Progression.Leagues;
using Halden.Progression.TrophyRoad;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Home;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Results;

/// <summary>The rating that a match has brought or taken, on the player's way through his league.</summary>
public sealed class RatingChangeView : Widget
{
    const float fillTime = .4f;

    [ZInject] readonly LeagueService leagueService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly TrophyRoadService trophyRoadService = null!;
    [ZInject] readonly UserController userController = null!;
    readonly Image icon = new Image { CatchesTaps = false }.Size(118, 118);
    readonly Text leagueLabel = Label("", 38), ratingLabel = Small("", Colors.Sentence, 38), changeLabel = Label("", 46);
    readonly SeparatedProgressBar way = new();

    /// <param name="change">Not yet part of the player's profile.</param>
    public void Show(int change)
    {
        // Zero uses the first format: 12 gives "+12", 0 gives "+0" and -8 gives "-8". The colour
        // below counts zero with the losses.
        changeLabel.Value = change.ToString("+0;-#");
        changeLabel.Color = change < 1 ? Colors.Short : Colors.Growth;
        ratingLabel.Value = GuiHelpers.ToNumberString(userController.Rating);
        // The server may know leagues that this game does not.
        var league = leagueService.GetLeague(userController.LeagueId ?? "");
        icon.Sprite = Assetry.LoadSprite(league?.Icon ?? "icons/question");
        leagueLabel.Value = league == null ? "" : localizationService.LocalizedOrKey(league.Name);
        // A league without a step on the trophy road has no way to draw, so the bar is hidden and
        // the rest still shows.
        var road = trophyRoadService.GetSteps().FirstOrDefault(part => part.LeagueId == league?.Id);
        way.Object.Active = road != null;
        if (road != null) ShowWay(new(road, leagueService.GetNextLeague(road.LeagueId)), change);
    }

    void ShowWay(LeagueProgress progress, int change)
    {
        float before = progress.GetAmount(userController.Rating), after = progress.GetAmount(userController.Rating + change);
        // With amounts going from 100 to 130 the bar starts at 100 and its gain then runs to 130.
        // From 100 to 80 it gets 80 and 100 at once, and nothing moves.
        way.ApplyValues(Math.Min(before, after), before, progress.Ways); // A loss leaves the lost part dull.
        if (after > before) Motions.Change(Object, fillTime, () => before, value => way.Gain = value, after, float.Lerp).Follow(Timing.Unscaled);
    }

    protected override Component Build() =>
        Row(24, icon, Column(26, Row(14, leagueLabel, Space(), ratingLabel, changeLabel), way).Grow()).Pad(22, 14, 40, 22).On(Plate(.9f, 28)).Height(176);
}
