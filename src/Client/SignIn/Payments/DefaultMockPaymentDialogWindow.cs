/*
 * Builds a window with one button per possible purchase result and a toggle for keeping the
 * answer. The answers table drives it: buttons are made from it in order, and Created pairs them
 * with it again by position. Build has Draw lay out the caption, buttons and toggle in equal
 * slots. A click goes to Close, which reports the result with the toggle's state and then removes
 * the window.
 */
using Engine;
using Halden.Ui;
using Halden.Ui.Kit;
using Quillfen.Kinlay.Payments;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.SignIn.Payments;

/// <summary>A developer's window, so it speaks English only. Its sizes are parts of the stage.</summary>
[Template("mock_payment_dialog")]
public sealed class DefaultMockPaymentDialogWindow : BaseView
{
    public const float PaddingPercentHor = 10, PaddingPercentVer = 15, SpacingPercent = 2, ToggleImageSpacingPercent = 30;
    public const string WindowCaption = "Select payment option", ToggleCaption = "Save result until next launch";
    public const int FullHdCaptionFontSize = 80, FullHdFontSize = 70;
    const int fullHdWidth = 1920;

    /// <summary>
    /// The order is that of the buttons on the screen, and Cancel has to stay last because
    /// EscapeButton takes the last button.
    /// </summary>
    static readonly (string Caption, MockPaymentDialogResult Result)[] answers =
    [
        ("Emulate success", MockPaymentDialogResult.SuccessResponse),
        ("Emulate fail", MockPaymentDialogResult.FailResponse),
        ("Emulate deferred success", MockPaymentDialogResult.SuccessDeferredPurchase),
        ("Emulate deferred fail", MockPaymentDialogResult.FailDeferredPurchase),
        ("Real payment", MockPaymentDialogResult.UseRealPayment),
        ("Cancel", MockPaymentDialogResult.Cancel),
    ];

    /// <summary>
    /// The font size is read when the window is constructed, so a later change of the stage's width
    /// doesn't reach these captions.
    /// </summary>
    readonly KitButton[] buttons = [.. answers.Select(answer => new KitButton(Tone.Slate, answer.Caption, FontSize).Named($"{answer.Result}"))];
    Toggle saveToggle = null!;
    SceneObject? blocker;

    public event Action<MockPaymentDialogWindowResult>? OnClosed;

    /// <summary>
    /// Scales with the stage's width and rounds down: 80 at a width of 1920, 53 at 1280 (102400 /
    /// 1920).
    /// </summary>
    public static int CaptionFontSize => (int)Screen.Stage.X * FullHdCaptionFontSize / fullHdWidth;
    public static int FontSize => (int)Screen.Stage.X * FullHdFontSize / fullHdWidth;
    /// <summary>The buttons, the caption and the toggle.</summary>
    public static int ElementsCount => answers.Length + 2;

    public override Button? EscapeButton => buttons[^1];

    protected override Component Build()
    {
        var stage = Layers();
        KinlayGuiUtils.DrawWindow(PaddingPercentHor, PaddingPercentVer, "", Plate(1, 36), (window, rect) => stage.With(Draw(window, rect)));
        return stage;
    }

    protected override void Created()
    {
        foreach (var (button, answer) in buttons.Zip(answers)) button.Clicked += () => Close(answer.Result);
    }

    /// <summary>
    /// The blocker lives just as long as the window is enabled; without the matching Destroy it
    /// would outlast it.
    /// </summary>
    protected override void Enabled() => blocker = KinlayGuiUtils.CreateInputBlocker();
    protected override void Disabled() => blocker?.Destroy();

    Component Draw(Component window, SKRect windowRect)
    {
        var caption = Column(8, Heading(WindowCaption, CaptionFontSize), Small("Practice: no money is taken"));
        Component[] elements = [caption, .. buttons];
        // Slot 0 is the caption and slots 1 to 6 are the buttons. The toggle gets slot 7, which is
        // elements.Length, so ElementsCount has to be 8; an element added here must be counted
        // there too.
        foreach (var (index, element) in elements.Index()) KinlayGuiUtils.Place(window, element, RectOf(index));
        saveToggle = KinlayGuiUtils.DrawToggle(window, false, RectOf(elements.Length), ToggleCaption, ToggleImageSpacingPercent, FontSize);
        return window;

        SKRect RectOf(int index) => KinlayGuiUtils.GetWindowElementRect(index, ElementsCount, windowRect, SpacingPercent);
    }

    void Close(MockPaymentDialogResult result)
    {
        // The listener is told before the window is destroyed, while the toggle can still be read.
        OnClosed?.Invoke(new(result, saveToggle.IsOn));
        Object.Destroy();
    }
}

/// <param name="ShouldSaveTillClose">The answer holds for later purchases too.</param>
public sealed record MockPaymentDialogWindowResult(MockPaymentDialogResult Result, bool ShouldSaveTillClose);
