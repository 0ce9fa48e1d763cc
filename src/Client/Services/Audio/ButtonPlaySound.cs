using Engine;
using Halden.Common;

namespace Halden.Services.Audio;

/// <summary>Gives the button of its object a sound.</summary>
public sealed class ButtonPlaySound(string soundKey = AudioConstant.buttonClick) : Component
{
    [ZInject] readonly AudioController audioController = null!;

    protected override void Enabled() => Object.Get<Button>()!.Clicked += Play;
    protected override void Disabled() => Object.Get<Button>()!.Clicked -= Play;

    void Play() => audioController.PlaySound(soundKey);
}
