using Engine;
using Halden.App;

namespace Halden.Ui.Components;

/// <summary>Shows parts of a window in grey, for what cannot be used now. Without any named it is the whole object that it stands on.</summary>
public sealed class Grayscaler(params Component[] objects) : Component
{
    public void EnableGrayScale() => SetGrayscaleMode(true);
    public void DisableGrayScale() => SetGrayscaleMode(false);

    public void SetGrayscaleMode(bool active)
    {
        foreach (var part in objects.Length > 0 ? objects : [this])
            part.Object.GetOrAddComponent<Group>().Filter = active ? Group.Grey : null;
    }
}
