using Engine;
using Halden.Common;
using Halden.Services.Audio;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Training;

/// <summary>Chooses the side to play for. The chosen one can't be pressed, and shows its colours.</summary>
public sealed class SideButton : Button
{
    readonly Sprite chosen;
    readonly Image face = new();
    readonly Text label;

    public SideButton(SideTone side, string text)
    {
        chosen = SidePlate(side, 16, 16);
        label = Label(text, 32);
        this.With(face.Fill(), label.Fill(8));
        Object.Add(new ButtonPlaySound(AudioConstant.tabChange));
        ShowState();
    }

    protected override void ShowState()
    {
        face.Sprite = IsInteractable ? null : chosen;
        label.Color = IsInteractable ? Colors.Quiet : Colors.Cream;
    }
}
