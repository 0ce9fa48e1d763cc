using Engine;
using Halden.Common;
using Halden.Ui.Widgets;

namespace Halden.Services.Audio;

/// <summary>Gives the button of its object a sound.</summary>
public sealed class ButtonPlaySound(string soundKey = AudioConstant.buttonClick) : ButtonAction
{
    [ZInject] readonly AudioController audioController = null!;

    protected override void Click() => audioController.PlaySound(soundKey);
}
