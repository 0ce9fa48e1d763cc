using Engine;
using Halden.Common;

namespace Halden.Services.Audio;

/// <summary>Gives the button of its object a sound.</summary>
public sealed class ButtonPlaySound(string soundKey = AudioConstant.buttonClick) : Component
{
    [ZInject] readonly AudioController audioController = null!;

    Button? button;

    protected override void Created() => button = Object.Get<Button>();
    protected override void Enabled() => button!.Clicked += Play;
    protected override void Disabled() => button!.Clicked -= Play;

    void Play() => audioController.PlaySound(soundKey);
}
