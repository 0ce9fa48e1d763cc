/*
 * Lays two faces over each other, and ShowState keeps just one of them active, according to
 * whether the button is pressed or can't be used.
 */
using Engine;
using Halden.Services.Audio;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.SlotMachine;

/// <summary>Stays down while it can't be used, as during a spin.</summary>
public sealed class CloseButton : Button
{
    readonly Image pressedState = Face(Tone.Off, isDown: true), unpressedState = Face(Tone.Red, isDown: false);

    public CloseButton()
    {
        this.With(pressedState.Named("pressedState"), unpressedState.Named("unpressedState"));
        Object.Add(new ButtonPlaySound());
        // Both faces have just been added, so one must be hidden at once.
        ShowState();
    }

    protected override void ShowState()
    {
        bool isDown = IsPressed || !IsInteractable;
        pressedState.Object.Active = isDown;
        unpressedState.Object.Active = !isDown;
    }

    /// <summary>
    /// The icon sits 6 units lower on the pressed face.
    /// </summary>
    static Image Face(Tone tone, bool isDown) =>
        new Image(new ButtonFace(tone, isDown)).With(Icon("close", 39, 3, tone.Label).Pin(.5f, .5f, 0, isDown ? -2 : 4)).Fill();
}
