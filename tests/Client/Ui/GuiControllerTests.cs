/*
 * Checks how GuiController arranges windows over the layers: where the top bar stands, which
 * windows give way to a newer one, and what closes them. The tests open bare windows through Open,
 * which varies just layer and flags, and then read the controller's answers or the scene tree. A
 * HeadlessGame has to exist before Open is called, because Open and the tests reach the controller
 * through the static TheGame. Windows stay open from one assertion to the next, so within a test
 * the order of opening and closing decides what is expected.
 */
using Engine;
using Halden.App;
using Halden.Ui;
using Quillfen.Stratum.Events;

namespace Tests;

public class GuiControllerTests
{
    [Template("plain_window")]
    sealed class PlainView : BaseView
    {
        protected override Component Build() => new Image();
    }

    sealed class Window(UILayerEnum layer, UIFlags flags = 0) : BasePresenter<PlainView>
    {
        public override UILayerEnum Layer => layer;
        public override UIFlags Flags => flags;
        protected override string Key => "plain_window";
        public override string ToString() => $"{layer} {flags}";

        /// <summary>
        /// OnShow reads this at each showing, so a window can open well once and fail when it is
        /// shown again.
        /// </summary>
        public bool IsBroken { get; set; }

        protected override void OnShow()
        {
            if (IsBroken) throw new InvalidOperationException("broken");
        }
    }

    /// <summary>
    /// Injection and Initialize come before loading, and the wait blocks, so the window has been
    /// through OnShow when this returns. An exception from OnShow reaches the caller unwrapped,
    /// thanks to GetResult.
    /// </summary>
    static Window Open(UILayerEnum layer, UIFlags flags = 0)
    {
        var window = new Window(layer, flags);
        TheGame.Inject(window);
        window.Initialize();
        window.LoadAndShowWindow(default).GetAwaiter().GetResult();
        return window;
    }

    [Fact]
    public void The_top_bar_stands_where_the_windows_want_it()
    {
        using var game = new HeadlessGame();
        var gui = TheGame.GetClass<GuiController>();
        gui.TopBarPanel = new("bar");
        // An empty string means that the bar is not live. Otherwise the name of its parent tells
        // which layer holds it.
        string TopBarIsIn() => gui.TopBarPanel.IsLive ? gui.TopBarPanel.Parent!.Name : "";
        Assert.Equal("", TopBarIsIn());
        var main = Open(UILayerEnum.Main, UIFlags.TopBar);
        Assert.Equal("Popups", TopBarIsIn());
        var popup = Open(UILayerEnum.Popups, UIFlags.IgnoreTopBar);
        // The popup with IgnoreTopBar passes the choice on to the window beneath it, so the bar
        // drops from Popups to Main. The next two lines show the same rule:
        // GetCurrentPresenter(true) skips that popup, GetCurrentPresenter(false) returns it.
        Assert.Equal("Main", TopBarIsIn());
        Assert.Same(main, gui.GetCurrentPresenter(true));
        Assert.Same(popup, gui.GetCurrentPresenter(false));
        var owner = Open(UILayerEnum.Popups);
        // A popup without flags does not pass the choice on, so the bar goes, although main still
        // asks for it.
        Assert.Equal("", TopBarIsIn());
        Assert.False(gui.HasOverlay(popup));
        Assert.True(gui.HasOverlay(owner));
        owner.CloseWindow();

        // A chest that is opened in the shop covers the shop's bar.
        var shop = Open(UILayerEnum.Popups, UIFlags.TopBar);
        var chest = Open(UILayerEnum.Popups, UIFlags.IgnoreTopBar);
        // Later children are drawn over earlier ones, so the bar has to come right after the shop
        // and before the chest.
        SceneObject[] order = [popup.GetView()!.Object, shop.GetView()!.Object, gui.TopBarPanel, chest.GetView()!.Object];
        Assert.Equal(order, gui.GetRoot(UILayerEnum.Popups)!.Object.Children);
        chest.CloseWindow();
        shop.CloseWindow();

        Open(UILayerEnum.Tutorial);
        // Unlike the plain popup above, a plain window on the Tutorial layer leaves the bar to
        // main.
        Assert.Equal("Main", TopBarIsIn());
        Assert.Equal(UILayerEnum.Tutorial, gui.GetLastLayer(null));
        main.CloseWindow();
        Assert.Equal("", TopBarIsIn());
    }

    [Fact]
    public void Windows_that_were_pushed_aside_come_back_unless_they_were_closed()
    {
        using var game = new HeadlessGame();
        var gui = TheGame.GetClass<GuiController>();
        Window first = Open(UILayerEnum.Main), second = Open(UILayerEnum.Main);
        var road = Open(UILayerEnum.Main, UIFlags.StashPrevious);
        Assert.False(first.IsShown || second.IsShown);
        // Closed while it is stashed, the first window must drop out of what road brings back on
        // closing.
        first.CloseWindow();
        road.CloseWindow();
        Assert.True(second.IsShown);
        Assert.Null(first.GetView());

        road = Open(UILayerEnum.Main, UIFlags.StashPrevious);
        // Closing up to Popups reaches the Main layer too, and the stashed window must not return
        // when road goes.
        gui.CloseAll(UILayerEnum.Popups);
        Assert.False(second.IsShown || road.IsShown);
        Assert.Null(gui.GetCurrentPresenter(false));
    }

    [Fact]
    public void A_window_that_fails_to_open_closes_again_and_is_in_nobodys_way()
    {
        using var game = new HeadlessGame();
        var gui = TheGame.GetClass<GuiController>();
        var broken = Open(UILayerEnum.Main);
        var road = Open(UILayerEnum.Main, UIFlags.StashPrevious);
        broken.IsBroken = true;
        // Closing road shows the stashed window again, and its OnShow now throws. Neither window
        // may keep a view or count as current afterwards.
        game.Fail(road.CloseWindow);
        Assert.Null(gui.GetCurrentPresenter(false) ?? (object?)(broken.GetView() ?? road.GetView()));

        Assert.Throws<InvalidOperationException>(() => game.Await(broken.LoadAndShowWindow(default)));
        Assert.False(broken.IsShown);
        broken.IsBroken = false;
        // The same instance has to open normally after a failed showing, so the failure may leave
        // no state behind in it.
        game.Await(broken.LoadAndShowWindow(default));
        Assert.Same(broken, gui.GetCurrentPresenter(false));
    }

    [Fact]
    public void A_fatal_window_closes_its_neighbours_and_only_a_restart_closes_it()
    {
        using var game = new HeadlessGame();
        var old = Open(UILayerEnum.Oops);
        var popup = Open(UILayerEnum.Popups);
        var fatal = Open(UILayerEnum.Oops, UIFlags.CloseAlready);
        // CloseAlready closes the older window on the same layer, while the popup on another layer
        // stays.
        Assert.False(old.IsShown);
        Assert.True(popup.IsShown && fatal.IsShown);
        TheGame.GetClass<GuiController>().CloseAll(UILayerEnum.Popups); // So does a match that goes on loading behind it.
        Assert.True(fatal.IsShown);
        TheGame.GetClass<EventDispatcher>().Trigger<OnRestart>();
        Assert.Null(popup.GetView() ?? fatal.GetView());
    }
}
