/*
 * Holds what the lines of the chat share: the box and its label, the age of the message, and the
 * tweens that open and close the line. Build asks the subclass for its Content and puts it over
 * the background. ApplyMessage of the subclass then sets colours and texts and ends in Show, which
 * places and measures the box and fills the timers. After that UpdateTimers runs every second.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Services;
using Halden.Services.Localization;
using Halden.Ui.Components;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.Chat;

/// <summary>A line of the chat: a box at its left, at its right or in its middle.</summary>
public abstract class GuildsBaseChatMessageView : Widget
{
    /// <summary>
    /// In seconds. The bounces of the opening take .0125 + .0125 + .025 = .05, so a line has opened
    /// after .35.
    /// </summary>
    const float showTime = .3f, bounceTime = .0125f;

    [ZInject] protected readonly Clock clock = null!;
    [ZInject] protected readonly LocalizationService localizationService = null!;
    [ZInject] readonly TimeController timeController = null!;
    [ZInject] protected readonly UserController userController = null!;

    protected readonly Stack container = Column(0);
    protected readonly Image backgroundImage = new();
    protected readonly Text messageLabel = Sentence();
    readonly Stack line = Row(0);
    Stack textContainer = null!;
    /// <summary>
    /// On the scale of clock.Real, so that Age is a plain difference. Show sets it.
    /// </summary>
    double sendRealTime;

    public event Action? onMessageAction;

    /// <summary>Seconds since the message was sent.</summary>
    protected float Age => (float)(clock.Real - sendRealTime);
    protected string AgeText => localizationService.Localize("time_ago", Helper.GetTimeLocalizedFormat(Age, localizationService));

    public abstract void ApplyMessage(GuildChatMessageModel model);

    public virtual void ToggleAction(bool enabled) { }
    public virtual void UpdateTimers() { }

    public void TriggerDeleteMessage() => onMessageAction?.Invoke();

    public virtual Tween DoShowAnimation() => DoShowAnimation(container, textContainer);
    public virtual Tween DoShowDeleteAnimation() => DoShowDeleteAnimation(container, textContainer);

    /// <summary>The line opens, the box grows in it and its text fades in.</summary>
    protected Tween DoShowAnimation(Component container, Component textContainer)
    {
        // Both animations fade through the same group, so it is added once and found again later.
        var textFade = textContainer.Object.GetOrAddComponent<Group>();
        // Read before the height is set to zero, since this is the height that the line grows to.
        float height = line.Rect.Wish(1);
        SetHeight(0);
        container.Rect.Scale = new(0);
        textFade.Alpha = 0;
        // Joined tweens run together and appended ones wait. The last step gives up the fixed
        // height, so the line follows its box again.
        return new Sequence(Object)
            .Append(HeightTo(height)).Join(container.Rect.ScaleTo(1, showTime)).Join(textFade.FadeTo(1, showTime))
            .Append(container.Rect.ScaleTo(1.05f, bounceTime))
            .Append(container.Rect.ScaleTo(.95f, bounceTime))
            .Append(container.Rect.ScaleTo(1, 2 * bounceTime))
            .Append(() => SetHeight(-1));
    }

    protected Tween DoShowDeleteAnimation(Component container, Component textContainer)
    {
        var textFade = textContainer.Object.GetOrAddComponent<Group>();
        // Drops the listeners first: a click on a line that is already closing reaches nobody.
        onMessageAction = null;
        // An opening that still runs would go on changing the same height, scale and alpha.
        Object.KillTweens();
        // After the opening the preferred height is -1, which is no height to shrink from, so the
        // present one is fixed first.
        SetHeight(Rect.Wish(1));
        container.Rect.Scale = new(1);
        textFade.Alpha = 1;
        return new Sequence(Object)
            .Append(container.Rect.ScaleTo(1.05f, bounceTime))
            .Append(container.Rect.ScaleTo(1, bounceTime))
            .Append(HeightTo(0)).Join(container.Rect.ScaleTo(0, showTime)).Join(textFade.FadeTo(0, showTime));
    }

    /// <summary>What stands in the box.</summary>
    protected abstract Stack Content();

    /// <summary>
    /// Sealed, so subclasses give their parts through Content. The parameterless animations need
    /// the textContainer that is set here.
    /// </summary>
    protected sealed override Component Build()
    {
        textContainer = Content();
        Object.Add(new Culled(40));
        Object.Add(new EverySecond(UpdateTimers));
        return line.With(container.With(backgroundImage.Fill(), textContainer));
    }

    /// <param name="side">0 for the left, 1 for the right.</param>
    /// <param name="widest">Where the text breaks.</param>
    protected void Show(GuildChatMessageModel model, float side, float widest)
    {
        line.Align = new(side, 1);
        container.Rect.Pivot = new(side, .5f);
        long sendTime = new DateTimeOffset(model.SendTime).ToUnixTimeMilliseconds();
        // A send time ahead of the clock is cut to now: with the clock at 100 and a message at
        // 103, 100 is kept and Age starts at 0, not -3.
        sendRealTime = Math.Min(clock.Real, timeController.GetRealTimeSinceStartup(sendTime));
        messageLabel.Value = Markup.Plain(model.Message);
        // With fixed sizes the texts of a long chat are not measured again whenever one line changes.
        messageLabel.Width(Math.Min(widest, messageLabel.Measure(0)));
        // The order counts: the height of the text depends on the width at which it breaks, and
        // that of the box on both.
        messageLabel.Height(messageLabel.Measure(1));
        container.Height(container.Measure(1));
        // Fills the time labels at once instead of at the next tick. It reads Age, so sendRealTime
        // must be set by now.
        UpdateTimers();
    }

    Tween HeightTo(float height) => Motions.Change(Object, showTime, () => Rect.Preferred.Y, SetHeight, height, float.Lerp);

    /// <param name="height">Negative for that of the box.</param>
    void SetHeight(float height) => Rect.Preferred = Rect.Preferred with { Y = height };
}
