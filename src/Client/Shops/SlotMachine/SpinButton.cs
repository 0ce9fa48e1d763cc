using System.Numerics;
using Engine;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.SlotMachine;

/// <summary>
/// The key below the machine and the lever at its side, which are one button.
/// A tap spins once, holding it spins until the next tap. It lies over the whole stage, but only these two catch taps.
/// </summary>
public sealed class SpinButton : Button, IPressable, IClickable, ITickable
{
    public enum StateEnum { Idle, Pressing, Pressed, AutoSpin }
    public delegate void SpinEvent();
    public delegate void AutoSpinEvent(bool active);

    const float autoSpinTime = 2, leverLength = 270, pulledLength = -130;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Image spinKey = new(), rod = new(new FillFace(Colors.Cream, Colors.Quiet, 6, Outline: 4, Gloss: 0));
    readonly Image knob = new(new RaisedFace(Tone.Blue.Top, Tone.Blue.Side, Tone.Blue.Edge, 32, 32, .22f));
    readonly Text title = Label(Tone.Yellow, "", 64), advice = Label(Tone.Yellow, "", 26);
    readonly Bar holdBar = new(22, Filling.Ready);
    StateEnum currentState;
    int? heldPointer;
    bool wasHovered;
    double pointerTime;

    public SpinButton()
    {
        rod.Size(26, leverLength).Pin(.5f, .5f).Rect.Pivot = new(.5f, 0);
        var hub = new Image(CabinetFace.Brass(18)).Size(120, 130);
        var lever = Layers(hub.Pin(.5f, .5f, -22, 0), rod, knob.Size(108, 108).Pin(.5f, .5f, 0, leverLength)).On(null).Named("lever");
        var label = Column(0, Row(16, Icon("token", 68, 0), title), advice).Pad(0, 0, 0, 16);
        spinKey.Named("spinKey").With(label.Fill(), holdBar.Width(480).Pin(.5f, 1, 0, 4));
        // The key shrinks while it is held; its place does not, so a hold at its edge goes on.
        var keyPlace = Layers(spinKey.Fill()).On(null);
        this.With(lever.Size(160, 700).Pin(.5f, .5f, 446, 170), keyPlace.Size(580, 172).Pin(.5f, .5f, 0, -834));
        // Only Enter raises Clicked: the pointer is handled by its press and release.
        Clicked += Tap;
    }

    public event SpinEvent? OnSpin;
    public event AutoSpinEvent? OnAutoSpin;

    /// <summary>From the tap that began a spin until the window resets the button; taps begin no other meanwhile.</summary>
    public bool IsSpinActive
    {
        get;
        set
        {
            field = value;
            ShowState();
        }
    }

    public void ResetState()
    {
        IsSpinActive = false;
        heldPointer = null;
        SetState(StateEnum.Idle);
    }

    public void Tick()
    {
        FollowHover();
        float held = currentState == StateEnum.Pressing ? (float)(clock.Scaled - pointerTime) / autoSpinTime : 0;
        holdBar.Object.Active = held > .15f;
        holdBar.Value = held;
        if (held > 1) SetState(StateEnum.AutoSpin);
    }

    protected override void Created() => ShowState();

    protected override void ShowState()
    {
        if (!Object.IsLive) return;
        bool isAuto = currentState == StateEnum.AutoSpin, isDown = currentState == StateEnum.Pressing;
        spinKey.Sprite = new ButtonFace(isAuto ? Tone.Lime : Tone.Yellow, isDown || IsSpinActive, Glows: !IsSpinActive, Cut: 32);
        spinKey.Rect.Scale = new(isDown ? .94f : 1);
        title.Value = localizationService.LocalizedOrKey(isAuto ? "slots_btn_stop" : "slots_btn_spin");
        advice.Value = localizationService.LocalizedOrKey(isAuto ? "slots_btn_auto" : "slots_btn_hold");
        MoveLever(isPulled: isDown || IsSpinActive);
    }

    void IPressable.Press(Pointer pointer)
    {
        if (heldPointer != null || !IsInteractable) return;
        heldPointer = pointer.Id;
        wasHovered = IsHovered;
        if (currentState != StateEnum.AutoSpin) SetState(StateEnum.Pressing);
    }

    void IPressable.Release(Pointer pointer)
    {
        if (heldPointer != pointer.Id) return;
        heldPointer = null;
        if (currentState == StateEnum.AutoSpin || pointer.Hit?.GetAbove<SpinButton>() == this) Tap();
        else SetState(StateEnum.Idle);
    }

    // The pointer's release has handled the click already.
    void IClickable.Click(Pointer pointer) { }

    /// <summary>A hold that leaves the button begins anew when it comes back.</summary>
    void FollowHover()
    {
        if (IsHovered == wasHovered) return;
        wasHovered = IsHovered;
        if (heldPointer != null) SetState(IsHovered ? StateEnum.Pressing : StateEnum.Idle);
    }

    void Tap() => SetState(IsSpinActive && currentState != StateEnum.AutoSpin ? StateEnum.Idle : StateEnum.Pressed);

    void SetState(StateEnum state)
    {
        if (state == currentState) return;
        bool wasAutoSpin = currentState == StateEnum.AutoSpin;
        // Pressed is over at once, so that the next Enter finds another state.
        currentState = state == StateEnum.Pressed ? StateEnum.Idle : state;
        switch (state)
        {
            case StateEnum.Idle:
                break;
            case StateEnum.Pressing:
                pointerTime = clock.Scaled;
                break;
            case StateEnum.Pressed:
                if (!IsSpinActive) OnSpin?.Invoke();
                IsSpinActive = true;
                break;
            case StateEnum.AutoSpin:
                IsSpinActive = true;
                heldPointer = null;
                OnAutoSpin?.Invoke(true);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(state), state, "Unknown state");
        }
        if (wasAutoSpin) OnAutoSpin?.Invoke(false);
        ShowState();
    }

    /// <summary>The lever swings towards the player: its rod shortens, passes the hub and points down.</summary>
    void MoveLever(bool isPulled)
    {
        knob.Object.KillTweens();
        Motions.Change(knob.Object, isPulled ? .16f : .45f, () => knob.Rect.AnchoredPosition.Y, Show, isPulled ? pulledLength : leverLength, float.Lerp)
            .Ease(isPulled ? Ease.OutQuad : Ease.OutBack);

        void Show(float length)
        {
            knob.Rect.AnchoredPosition = new Vector2(0, length);
            rod.Rect.Scale = new(1, length / leverLength);
        }
    }
}
