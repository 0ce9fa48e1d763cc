/*
 * Animates rewards into the top bar: an event picks the landing place, a burst of icons flies
 * there, and the number rises as they land. The flights list ties the two together. DoChangeLabel
 * enters a Flight, RollOn raises its Arrived at each landing, and Show subtracts what has not
 * arrived from the balance that the controllers hold. A reward must therefore be credited before
 * its event is triggered, or the number first drops below the old balance. LateTick repeats Show
 * for as long as a flight is listed.
 */
using System.Numerics;
using Engine;
using Halden.Cards.PlayerLevelUp;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Quillfen.Stratum.Events;
using Landing = Halden.Ui.TopBar.WalletWidget.TopBarFloatIconParameters;

namespace Halden.Ui.TopBar;

/// <summary>Rewards fly from where they were shown into their counter, whose number grows as they arrive.</summary>
public sealed class WalletWidgetAnimator(WalletWidget[] widgets) : Component, ILateTickable
{
    /// <summary>
    /// Times are in seconds and the speed in world units per second, so an icon 14 units away flies
    /// for 2 seconds.
    /// </summary>
    const float scaleHideTime = .4f, moveDelay = .5f, moveSpeed = 7, rollTime = 1;
    /// <summary>
    /// The upper bound is exclusive, so a burst has 6 to 14 icons.
    /// </summary>
    static readonly (int Min, int End) randomFloatIconNum = (6, 15);
    static readonly (float Min, float Max) randomPositionOffset = (-100, 100), scaleTime = (.1f, .3f), randomCurveOffset = (.15f, .3f);

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly UserController userController = null!;
    [ZInject] readonly WalletController walletController = null!;

    readonly List<Flight> flights = [];

    /// <summary>Corrects the numbers in every frame: a counter that refreshes itself also counts icons that are still flying.</summary>
    public void LateTick()
    {
        foreach (var flight in flights) Show(flight.Landing);
    }

    public void OnTopBarFloatIcon(OnTopBarFloatIcon ev)
    {
        // A widget that shows the currency wins; failing that, exactly one widget must be auto,
        // since Single throws on none or several.
        var target = widgets.FirstOrDefault(widget => widget.CurrentCurrency == ev.Currency) ?? widgets.Single(widget => widget.IsAuto);
        var landing = target.GetFloatIconsParameters(ev.Mode, ev.Currency);
        var flight = ev.Mode == TopBarModeEnum.Level
            ? DoChangeExp(landing, ev.WorldPosition, ev.Amount, Object.Life)
            : DoChangeLabel(landing, ev.WorldPosition, ev.Amount, Object.Life);
        flight.Forget();
    }

    /// <summary>Each icon that lands sets a new goal for the number, which never goes back by itself.</summary>
    public async Task DoChangeLabel(Landing landing, Vector2 worldPos, long amount, CancellationToken token)
    {
        var flight = new Flight(landing, amount);
        // Entered before the first await, so the reward is held back before the event handler
        // returns.
        flights.Add(flight);
        Show(landing);
        Tween? roll = null;
        try
        {
            await DoFloatIcons(landing, worldPos, RollOn, token);
            // The last icon shrinks in .4 seconds but its roll takes 1, so the number is still
            // rising when the icons are done.
            await Wait.Until(() => roll is not { IsRunning: true }, token);
        }
        finally
        {
            // Needed on cancellation and failure too: a flight left in the list would be
            // subtracted from the number for good.
            flights.Remove(flight);
        }
        Show(landing);

        void RollOn(int step, int steps)
        {
            // Two rolls would both write Arrived, so the old one stops and the new one starts from
            // where it stood.
            roll?.Kill();
            // Multiplying before dividing makes the last goal exact: 100 in 8 icons gives 12, 25,
            // 37 and finally 100.
            long from = flight.Arrived, goal = amount * step / steps;
            roll = new Tween(Object, rollTime, () => part => flight.Arrived = from + (long)((goal - from) * (double)part)).Ease(Ease.Linear);
        }
    }

    public async Task DoChangeExp(Landing landing, Vector2 worldPos, int amount, CancellationToken token)
    {
        // Taken before the flight, because the total can change while it lasts.
        int start = userController.GetUserTotalExp() - amount, needed = GetNeededExp(start);
        await DoChangeLabel(landing, worldPos, amount, token);
        // With 80 of 100 points at the start, a reward of 30 makes 110 and triggers the event,
        // once even if it spans several levels. At the top level needed is 0 and nothing is
        // triggered.
        if (needed > 0 && userController.GetUserExpByTotal(start) + amount >= needed) eventDispatcher.Trigger<OnPlayerNewLevel>();
    }

    /// <param name="onStepComplete">Gets how many icons have landed, and how many there are.</param>
    public async Task DoFloatIcons(Landing landing, Vector2 worldPos, Action<int, int> onStepComplete, CancellationToken token)
    {
        var icons = CreateFloatIcons(worldPos, landing.Size, landing.Sprite);
        try
        {
            await DoScale(icons, token);
            await Wait.Seconds(moveDelay, Timing.Scaled, token);
            int landed = 0;
            // Farther icons fly longer and land out of order, so landings are counted instead of
            // using the icon's index.
            await Task.WhenAll(icons.Select(icon => new Sequence(icon.Object)
                .Append(Fly(icon, worldPos, landing.Pos))
                .Append(() => onStepComplete(++landed, icons.Length))
                .Append(icon.ScaleTo(0, scaleHideTime)).ToFrameTask(token)));
        }
        finally
        {
            foreach (var icon in icons) icon.Object.Destroy();
        }
    }

    /// <summary>Scattered around a point, and too small to be seen until <see cref="DoScale"/>.</summary>
    public RectTransform[] CreateFloatIcons(Vector2 worldPos, Vector2 sizeDelta, Sprite sprite) =>
        [.. Enumerable.Range(0, Loop.Current.Random.Next(randomFloatIconNum.Min, randomFloatIconNum.End)).Select(i =>
        {
            var icon = new Image(sprite) { CatchesTaps = false }.Size(sizeDelta.X, sizeDelta.Y).Named($"float_icon_{i}").Rect;
            // The parent comes before the position, because the scatter is an offset in anchored
            // coordinates, which depend on it.
            guiController.GetRoot(UILayerEnum.Tooltips)!.Object.Add(icon.Object);
            icon.Position = worldPos;
            icon.AnchoredPosition += new Vector2(Between(randomPositionOffset), Between(randomPositionOffset));
            icon.Scale = Vector2.Zero;
            return icon;
        })];

    public static Task DoScale(RectTransform[] icons, CancellationToken token) =>
        Task.WhenAll(icons.Select(icon => icon.ScaleTo(1, Between(scaleTime)).ToFrameTask(token)));

    protected override void Enabled() => eventDispatcher.Subscribe<OnTopBarFloatIcon>(OnTopBarFloatIcon);
    protected override void Disabled() => eventDispatcher.Unsubscribe<OnTopBarFloatIcon>(OnTopBarFloatIcon);

    /// <summary>What the player owns by now, without what is still in the air.</summary>
    void Show(Landing landing)
    {
        bool isExp = landing.Currency == CurrencyTypeEnum.Unknown;
        long owned = isExp ? userController.GetUserTotalExp() : walletController.GetMoney(landing.Currency);
        // Flights to one counter are held back together: with 500 owned, one of 100 with 25
        // arrived and one of 50 with none leave 375.
        long flying = flights.Where(flight => flight.Landing.Currency == landing.Currency).Sum(flight => flight.Amount - flight.Arrived);
        long shown = Math.Max(0, owned - flying);
        // The level follows from the shown total, so the requirement changes as the rolling number
        // crosses into a new level.
        landing.OnProgressChanged(shown, isExp ? GetNeededExp((int)shown) : shown);
    }

    /// <summary>For the next level after that of a total; 0 when there is none.</summary>
    int GetNeededExp(int total)
    {
        int level = userController.GetUserLevelByTotalExp(total);
        return userController.IsMaxLevel(level) ? 0 : userController.GetReqExpForLevel(level + 1);
    }

    /// <summary>On a bend away from the middle of the burst.</summary>
    static Tween Fly(RectTransform icon, Vector2 burst, Vector2 target)
    {
        var start = icon.Position;
        float distance = Vector2.Distance(start, target);
        var away = new Vector2(start.X > burst.X ? 1 : -1, start.Y > burst.Y ? 1 : -1);
        // The midpoint is pushed out by .15 to .3 of the distance on each axis: 1.5 to 3 units for
        // a path of 10.
        var towards = (start + target) / 2 + away * distance * new Vector2(Between(randomCurveOffset), Between(randomCurveOffset));
        return icon.FlyAlong(Motions.Bend(start, towards, target), distance / moveSpeed).Ease(Ease.InCirc);
    }

    static float Between((float Min, float Max) range) => float.Lerp(range.Min, range.Max, Loop.Current.Random.NextSingle());

    /// <summary>
    /// A class, so that the roll and the list share one Arrived, which climbs from 0 to Amount.
    /// </summary>
    sealed class Flight(Landing landing, long amount)
    {
        public Landing Landing => landing;
        public long Amount => amount;
        public long Arrived { get; set; }
    }
}
