/*
 * Builds the animation of one results line as a Sequence that the caller gets back. Reset gives
 * the line its starting look, then RevealRecord or RevealCount appends the counting, a verdict
 * from Reach, Judge or ShowBest, and through Rest a closing pause if there are rewards. Some
 * changes are made at once while the sequence is built, others only when its steps run.
 */
using Engine;
using Halden.Common;
using Halden.Pve.Goals;
using Halden.Services.Audio;
using Halden.Ui.Kit;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Results;

/// <summary>
/// A goal in the results: it counts up to what the match has reached, then says whether that is the goal, a record or
/// less.
/// </summary>
public sealed class ResultLine(string icon, string description) : Widget
{
    const float countTime = 2, colorTime = .1f, popTime = .3f, popScale = 1.3f, bestDelay = .5f;
    static readonly SKColor newRecordColor = Colors.Growth, noNewRecordColor = Colors.Quiet;

    [ZInject] readonly AudioController audioController = null!;

    readonly GoalRow row = new(icon, description, 116);
    readonly Component newRecordContainer = Mark("survival_new_record", -210, 2);

    /// <param name="Previous">The best before the match.</param>
    /// <param name="Best">The best after it.</param>
    public readonly record struct Record(float Previous, float Current, float Best, float Goal);

    public string Description { set => row.DescLabel.Value = value; }

    Text Label => row.ValueLabel;

    /// <param name="isDone">The goal was reached in an earlier match.</param>
    public void Reset(bool isDone, string text)
    {
        newRecordContainer.Object.Active = false;
        row.SetDone(isDone);
        Label.Color = Colors.Cream;
        Label.Value = text;
    }

    public Sequence RevealRecord(Record record, Func<float, string> format, bool hasRewards)
    {
        var reveal = new Sequence(Object);
        // A goal that was already met is not counted again: the label keeps the text that Reset
        // gave it.
        bool wasOpen = record.Previous < record.Goal;
        if (wasOpen) reveal.Append(new Tween(Object, countTime, () => part => Label.Value = format(record.Current * part)));
        // Previous 120, Current 90, Best 120 and Goal 300 lead to ShowBest: the label counts to
        // 90, then turns to 120. With Current and Best at 150, Judge marks a record. The margin of
        // .01 keeps a result that all but equals the best out of ShowBest.
        if (record.Current >= record.Goal || hasRewards) Reach(reveal);
        else if (wasOpen && record.Previous >= record.Best && record.Current < record.Best - .01f)
            ShowBest(reveal, format(record.Best));
        else if (wasOpen) Judge(reveal, isRecord: record.Previous < record.Best);
        return Rest(reveal, hasRewards);
    }

    /// <summary>Each camp is paid for, so rewards alone do not mean that the goal is reached.</summary>
    public Sequence RevealCount(int previous, int count, int max, bool hasRewards)
    {
        var reveal = new Sequence(Object);
        // Ending at the higher number means that a weaker match does not count down.
        int end = Math.Max(previous, count);
        if (count >= max && !hasRewards) return reveal;
        // Progress from before shortens the count: 3 of 10 leaves .7 * 2 = 1.4 seconds. Math.Max
        // avoids a division by zero when max is 0.
        float seconds = (1 - (float)previous / Math.Max(1, max)) * countTime;
        reveal.Append(new Tween(Object, seconds, () => part => Label.Value = $"{(int)float.Lerp(previous, end, part)}/{max}"));
        if (end >= max && hasRewards) Reach(reveal);
        else Judge(reveal, isRecord: previous < end);
        return Rest(reveal, hasRewards);
    }

    protected override Component Build() => Column(0, row, newRecordContainer);

    void Reach(Sequence reveal)
    {
        reveal.Append(() =>
        {
            Label.Color = newRecordColor;
            audioController.PlaySound(AudioConstant.smallWin);
        });
        // Runs during building, not playback. The marks turn transparent now, so they stay unseen
        // during the count until their fade, and Rest later reads the checkmark as this call left
        // it.
        row.SetDone();
        foreach (var mark in (Image[])[row.Checkmark, row.Star])
        {
            mark.Rect.Scale = new(popScale);
            mark.Alpha = 0;
            reveal.Join(mark.Rect.ScaleTo(1, popTime)).Join(mark.FadeTo(1, popTime));
        }
    }

    void Judge(Sequence reveal, bool isRecord) => reveal
        .Append(() => newRecordContainer.Object.Active = isRecord)
        .Append(Label.ColorTo(isRecord ? newRecordColor : noNewRecordColor, colorTime));

    void ShowBest(Sequence reveal, string best) => reveal
        .Pause(bestDelay)
        .Append(() =>
        {
            Label.Value = best;
            Label.Color = noNewRecordColor.Fade(0);
            Label.Rect.Scale = new(popScale);
        })
        .Append(Label.Rect.ScaleTo(1, popTime))
        .Join(Label.FadeTo(1, popTime));

    /// <summary>Lets the line be read before its rewards cover it.</summary>
    Sequence Rest(Sequence reveal, bool hasRewards) =>
        hasRewards ? reveal.Pause(row.Checkmark.Object.Active ? .3f : .75f) : reveal;
}
