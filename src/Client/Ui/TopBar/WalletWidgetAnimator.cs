using System.Numerics;
using Engine;
using Halden.Cards.PlayerLevelUp;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Quillfen.Stratum.Events;
using Landing = Halden.Ui.TopBar.WalletWidget.TopBarFloatIconParameters;

namespace Halden.Ui.TopBar;

/// <summary>Rewards fly from where they were shown into their counter, whose number grows as they arrive.</summary>
public sealed class WalletWidgetAnimator(WalletWidget[] widgets) : Component
{
    const float scaleHideTime = .4f, moveDelay = .5f, moveSpeed = 7, rollTime = 1;
    static readonly (int Min, int End) randomFloatIconNum = (6, 15);
    static readonly (float Min, float Max) randomPositionOffset = (-100, 100), scaleTime = (.1f, .3f), randomCurveOffset = (.15f, .3f);

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly UserController userController = null!;
    [ZInject] readonly WalletController walletController = null!;

    public void OnTopBarFloatIcon(OnTopBarFloatIcon ev)
    {
        var target = widgets.FirstOrDefault(widget => widget.CurrentCurrency == ev.Currency) ?? widgets.Single(widget => widget.IsAuto);
        var landing = target.GetFloatIconsParameters(ev.Mode, ev.Currency);
        var flight = ev.Mode == TopBarModeEnum.Level
            ? DoChangeExp(landing, ev.WorldPosition, userController.GetUserTotalExp() - ev.Amount, ev.Amount, Object.Life)
            : DoChangeLabel(landing, ev.WorldPosition, walletController.GetMoney(landing.Currency) - ev.Amount, ev.Amount, Object.Life);
        flight.Forget();
    }

    public Task DoChangeLabel(Landing landing, Vector2 worldPos, long start, long amount, CancellationToken token) =>
        Roll(landing, worldPos, start, amount, value => landing.OnProgressChanged(value, value), token);

    public async Task DoChangeExp(Landing landing, Vector2 worldPos, int start, int amount, CancellationToken token)
    {
        int needed = Needed(start);
        await Roll(landing, worldPos, start, amount, value => landing.OnProgressChanged(value, Needed((int)value)), token);
        if (needed > 0 && userController.GetUserExpByTotal(start) + amount >= needed) eventDispatcher.Trigger<OnPlayerNewLevel>();

        int Needed(int total)
        {
            int level = userController.GetUserLevelByTotalExp(total);
            return userController.IsMaxLevel(level) ? 0 : userController.GetReqExpForLevel(level + 1);
        }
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

    /// <summary>Each icon that lands sets a new goal for the number, which never goes back.</summary>
    async Task Roll(Landing landing, Vector2 worldPos, long start, long amount, Action<long> show, CancellationToken token)
    {
        show(start);
        long shown = start;
        Tween? roll = null;
        await DoFloatIcons(landing, worldPos, RollOn, token);
        await Wait.Until(() => roll is not { IsRunning: true }, token);
        show(start + amount);

        void RollOn(int step, int steps)
        {
            roll?.Kill();
            long from = shown, goal = start + amount * step / steps;
            roll = new Tween(Object, rollTime, () => part =>
            {
                shown = Math.Max(shown, from + (long)((goal - from) * (double)part));
                show(shown);
            }).Ease(Ease.Linear);
        }
    }

    /// <summary>On a bend away from the middle of the burst.</summary>
    static Tween Fly(RectTransform icon, Vector2 burst, Vector2 target)
    {
        var start = icon.Position;
        float distance = Vector2.Distance(start, target);
        var away = new Vector2(start.X > burst.X ? 1 : -1, start.Y > burst.Y ? 1 : -1);
        var towards = (start + target) / 2 + away * distance * new Vector2(Between(randomCurveOffset), Between(randomCurveOffset));
        return icon.FlyAlong(Motions.Bend(start, towards, target), distance / moveSpeed).Ease(Ease.InCirc);
    }

    static float Between((float Min, float Max) range) => float.Lerp(range.Min, range.Max, Loop.Current.Random.NextSingle());
}
