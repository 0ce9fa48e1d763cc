using Engine;
using Halden.App;
using Halden.Data;
using Halden.Pve;
using Halden.Scenarios;
using Halden.Ui.Kit;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Main;

/// <summary>The menu between matches: five pages in a scroller over their background, and the tab bar.</summary>
[Template("main", IsEarly = true)]
public sealed class MainView : BaseView, ITickable
{
    public const int GuildTab = 4;
    const int home = 2;
    static readonly Hue[] backgroundColors = [Hue.Shop, Hue.Cards, Hue.Home, Hue.Survival, Hue.Guild];
    [ZInject] readonly GameSettings settings = null!;
    readonly SnapScroll snapScroll;
    readonly SnapScrollButton[] buttons =
    [
        new("shop", "tab_shop"),
        new("cards", "tab_inventory"),
        new("home", "tab_home"),
        new("survival", "tab_survival"),
        new("guild", "tab_guilds"),
    ];
    readonly PageBackground background = new(Hue.Home);
    readonly Stack menuTabs = Row(0), guildBlocker = Layers();
    float shownIndex = home;

    public MainView() => snapScroll = new(Layers(), buttons);

    /// <summary>Another page is on its way.</summary>
    public event Action? Turned;

    public SceneObject ScrollContent => snapScroll.Content.Object;
    public bool IsDragging => snapScroll.IsDragging;
    public bool IsVertical => snapScroll.IsVertical;

    public override Button? EscapeButton => CurrentPage?.EscapeButton;
    public override Button? EnterButton => CurrentPage?.EnterButton;

    BaseView? CurrentPage => ScrollContent.Children.ElementAtOrDefault(snapScroll.CurrentIndex)?.Get<BaseView>();

    /// <summary>Lays out the pages, which stand in the content by now.</summary>
    public void Setup()
    {
        snapScroll.spacing = settings.mainScrollSpacing / Screen.Stage.X;
        snapScroll.Setup(home);
        UpdateBlockerSize();
    }

    public void JumpTo(int index, bool immediate) => snapScroll.JumpTo(index, immediate);
    public void Highlight(int index, float time) => snapScroll.Highlight(index, time);
    public bool IsTab(int index) => snapScroll.CurrentIndex == index;
    public float GetDragIndex() => snapScroll.GetDragIndex();
    public Tween? DoVerticalScroll(RectTransform target, float spacingTop, float spacingBot) => snapScroll.DoVerticalScroll(target, spacingTop, spacingBot);

    /// <summary>Keeps the player on the guild's page while he waits for an opponent, and turns back to it if he has left.</summary>
    public void SetBlockMenuGuild(bool isBlocked)
    {
        if (isBlocked) JumpTo(GuildTab, immediate: false);
        guildBlocker.Object.Active = isBlocked;
        snapScroll.TakesDrags = !isBlocked;
    }

    /// <summary>The blocker covers all buttons but the guild's, which is the last.</summary>
    public void UpdateBlockerSize() => guildBlocker.Width(buttons.SkipLast(1).Sum(button => button.Rect.Preferred.X));

    /// <summary>The colours blend while the pages turn.</summary>
    public void Tick()
    {
        float index = GetDragIndex();
        if (index == shownIndex) return;
        shownIndex = index;
        index = Math.Clamp(index, 0, backgroundColors.Length - 1);
        int left = (int)index, right = Math.Min(left + 1, backgroundColors.Length - 1);
        background.Hue = Hue.Blend(backgroundColors[left], backgroundColors[right], index - left);
    }

    protected override Component Build()
    {
        buttons[(int)MainScrollTabEnum.Survival].With(new PveStateImage().Pin(.5f, 1, 50, -40));

        // As wide as the window, however wide that is.
        var barFace = new Image(new TabBarFace()).Fill();
        barFace.Rect.AnchorMax = new(1, 0);
        barFace.Rect.OffsetMax = new(0, 172);
        return Layers(
            background.Fill(),
            snapScroll.OnStage(),
            Layers(snapScroll.Shadows).Fill(),
            barFace,
            Layers(
                menuTabs.With(buttons).Size(1080, 172).Pin(.5f, 0, 0, 86),
                guildBlocker.On(Dark(.5f)).Height(172).Pin(0, 0, 0, 86)).OnStage());
    }

    protected override void Created()
    {
        guildBlocker.Object.Active = false;
        guildBlocker.Rect.Pivot = new(0, .5f);
        snapScroll.Turned += UpdateBlockerSize;
        snapScroll.Turned += () => Turned?.Invoke();
        foreach (var button in buttons) button.Object.Add(new TutorialUILocator(button.Object.Name));
    }

    sealed record TabBarFace : Sprite
    {
        /// <summary>The last row of an image would be half clear where the bar's height is no whole number of pixels.</summary>
        public override bool IsKept => false;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            canvas.Shade(Brush.Cut(area, 0), area, Colors.Of("#3B2D66"), Colors.Of("#21173C"));
            using var line = new SKPaint { Color = Colors.Of("#7D6BB8") };
            canvas.DrawRect(area.Left, area.Top, area.Width, 4, line);
        }
    }
}
