/*
 * Shows how far the player has come with the three goals of a region, under a title that names the
 * level, the progress or both. The owner pushes in values, finished goals and label mode through
 * the setters; nothing here reads the match itself. SetLevelName and SetLabelMode store their
 * value and let UpdateLabels write the titles, so they may be called in either order.
 */
using System.Globalization;
using Engine;
using Halden.Common;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Goals;

/// <summary>The three goals of a region under a title: hold out, explore all, take all camps.</summary>
public sealed class SurvivalBaseResultView : Widget
{
    /// <summary>
    /// None hides both titles, OnlyLevel and OnlyProgress use the single one, and All shows
    /// progress with the level in small below it.
    /// </summary>
    public enum LabelModeEnum { None, OnlyLevel, OnlyProgress, All }

    [ZInject] readonly LocalizationService localizationService = null!;

    readonly Text oneLabel = Title(""), twoLabelMainLabel = Title(""), twoLabelSecondLabel = Small("", Colors.Sentence, 32);
    readonly Stack oneLabelContainer = Row(0), twoLabelContainer = Column(4);
    readonly GoalRow survive = new("timer", ""), explore = new("explore", "survival_task_explore");
    readonly GoalRow camps = new("camp", "survival_task_camps");

    LabelModeEnum labelMode = LabelModeEnum.OnlyLevel;
    /// <summary>
    /// Kept so that a change of mode can write the level again; it is 0 until SetLevelName is
    /// called.
    /// </summary>
    int lastLevel;

    /// <summary>As "46%".</summary>
    public static string FormatShare(float share) => share.ToString("0%", CultureInfo.InvariantCulture);

    public void SetSurviveTimer(float timeInGame, float maxTime)
    {
        survive.ValueLabel.Value = Helper.GetTimeLocalizedFormat(timeInGame, localizationService);
        survive.DescLabel.Value = localizationService.Localize(
            "survival_main_task_1", Helper.GetTimeLocalizedFormat(maxTime, localizationService));
    }

    /// <summary>
    /// Takes a share from 0 to 1. The text is rounded, so .996 already reads 100%; the star depends
    /// on SetExploreDone alone.
    /// </summary>
    public void SetExploreProgress(float progress) => explore.ValueLabel.Value = FormatShare(progress);
    public void SetDefeatedCamps(int destroyed, int total) => camps.ValueLabel.Value = $"{destroyed}/{total}";

    /// <summary>
    /// Goals are only ever marked as reached here; GoalRow starts them as open when it is built.
    /// </summary>
    public void SetSurviveDone() => survive.SetDone();
    public void SetExploreDone() => explore.SetDone();
    public void SetDefeatedCampsDone() => camps.SetDone();

    public void SetLevelName(int number)
    {
        lastLevel = number;
        UpdateLabels();
    }

    public void SetLabelMode(LabelModeEnum mode)
    {
        labelMode = mode;
        UpdateLabels();
    }

    public void UpdateLabels()
    {
        // Checked before any label is touched, so an undefined mode leaves the titles as they
        // were.
        if (!Enum.IsDefined(labelMode))
            throw new ArgumentOutOfRangeException(nameof(labelMode), labelMode, "Unknown label mode");
        string level = localizationService.Localize("survival_level_title", lastLevel);
        string progress = localizationService.LocalizedOrKey("survival_pause_progress_title");
        oneLabelContainer.Object.Active = labelMode is LabelModeEnum.OnlyLevel or LabelModeEnum.OnlyProgress;
        twoLabelContainer.Object.Active = labelMode == LabelModeEnum.All;
        oneLabel.Value = labelMode == LabelModeEnum.OnlyLevel ? level : progress;
        twoLabelMainLabel.Value = progress;
        twoLabelSecondLabel.Value = level;
    }

    protected override Component Build() =>
        Column(12,
            oneLabelContainer.With(Titled(oneLabel).Grow()).Pad(110, 0, 110, 20),
            twoLabelContainer.With(Titled(twoLabelMainLabel), twoLabelSecondLabel).Pad(0, 0, 0, 12),
            survive, explore, camps);
}
