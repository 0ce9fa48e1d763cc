using Halden.Ui.Guilds;
using Halden.Ui.Home;
using Halden.Ui.Kit;
using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Main;

/// <summary>The menu between matches: five pages in a scroller, the top bar above and the tab bar below.</summary>
[Template("main")]
public sealed class MainView : Widget
{
    readonly TabButton[] tabs = [new("shop", "Shop", "!"), new("cards", "Cards", "3"), new("home", "Home"), new("survival", "Survival"), new("guild", "Guild")];

    public readonly SnapScroll Pages = new(Layers(Soon("Shop"), Soon("Cards"), new HomePage(), Soon("Survival"), new GuildsPage()));

    protected override Component Build() =>
        Layers(
            new Ground(Hue.Home).Fill(),
            Layers(
                Pages.Fill(),
                new TopBar().Size(1080, 150).Pin(.5f, 1, 0, -75),
                Row(0, tabs).On(new TabBarFace()).Size(1080, 172).Pin(.5f, 0, 0, 86)).OnStage());

    protected override void Created()
    {
        Pages.Setup(start: 2);
        Pages.Turned += ShowTab;
        for (int i = 0; i < tabs.Length; i++)
        {
            int page = i;
            tabs[i].Clicked += () => Pages.JumpTo(page);
        }
        ShowTab();
    }

    void ShowTab()
    {
        for (int i = 0; i < tabs.Length; i++) tabs[i].IsShown = i == Pages.Current;
    }

    static Stack Soon(string name) => Layers(Heading(name).Pin(.5f, .5f));

    sealed record TabBarFace : Sprite
    {
        public override void Draw(SKCanvas canvas, SKRect area)
        {
            canvas.Shade(Brush.Cut(area, 0), area, Colors.Of("#3B2D66"), Colors.Of("#21173C"));
            using var line = new SKPaint { Color = Colors.Of("#7D6BB8") };
            canvas.DrawRect(area.Left, area.Top, area.Width, 4, line);
        }
    }
}
