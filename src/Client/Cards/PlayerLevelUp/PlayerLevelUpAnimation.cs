using System.Numerics;
using Engine;

namespace Halden.Cards.PlayerLevelUp;

/// <summary>The badge with the level springs up; the OK button comes last.</summary>
public sealed class PlayerLevelUpAnimation(SceneObject okBtn, Component level) : Widget
{
    const float levelShowDuration = .3f;

    public void ReInit()
    {
        Rect.Scale = Vector2.Zero;
        okBtn.Active = false;
    }

    public Task ShowLevel(CancellationToken token) => Rect.ScaleTo(1, levelShowDuration).Ease(Ease.OutBack).ToFrameTask(token);

    public void ShowOk() => okBtn.Active = true;

    protected override Component Build() => level;
}
