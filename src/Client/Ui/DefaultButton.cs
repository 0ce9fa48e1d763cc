using Engine;
using Halden.App;
using Halden.Services.Audio;

namespace Halden.Ui;

/// <summary>Makes a part of a window a button that shrinks while it is pressed.</summary>
public sealed class DefaultButton : Button
{
    [ZInject] readonly GameSettings settings = null!;

    protected override void Created() => Object.Add(new ButtonPlaySound());

    protected override void ShowState() => Rect.Scale = new(IsPressed ? settings.buttonAnimationScale : 1);
}
