using System.Numerics;
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Match;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Hint;

[Template("hint")]
public sealed class HintView : BaseView
{
    const float animationShowTime = 2, animationShowDelayTime = .25f, animationFadeTime = 1;
    /// <summary>It rises from the middle of the window; in a match from the edge of the hand, where it hides nothing of the fight.</summary>
    const float rise = 260, handHeight = 400, riseInMatch = 60;
    /// <summary>It can be read at once, and rises ever more slowly.</summary>
    static readonly Func<float, float> ease = Ease.OutExpo;
    [ZInject] readonly GameService gameService = null!;
    readonly HintPlate container = new();
    Sequence? seq;

    /// <summary>Rises and fades; completes at the end, also when the token ends it early.</summary>
    public async Task ApplyText(string text, HintTypeEnum type, CancellationToken token)
    {
        var graphics = container.Object.GetOrAddComponent<Group>();
        container.Show(text, (HintMood)type);
        seq?.Kill();
        graphics.Alpha = 0;
        bool isInMatch = gameService.IsValidGame || gameService.IsPreparingTraining;
        if (isInMatch) container.Pin(.5f, 0, 0, handHeight);
        else container.Pin(.5f, .5f);
        var restPosition = container.Rect.AnchoredPosition + new Vector2(0, isInMatch ? riseInMatch : rise);
        seq = new Sequence(Object)
            .Append(graphics.FadeTo(1, animationShowTime).Ease(ease))
            .Join(container.Rect.MoveTo(restPosition, animationShowTime).Ease(ease))
            .Pause(animationShowDelayTime)
            .Append(graphics.FadeTo(0, animationFadeTime).Ease(ease));
        seq.Follow(Timing.Unscaled);
        var end = new TaskCompletionSource();
        seq.Killed += () => end.TrySetResult();
        using (this.GetTokenWithDestroy(token).Register(seq.Kill)) await end.Task;
    }

    protected override Component Build() => Layers(container.Pin(.5f, .5f));
}
