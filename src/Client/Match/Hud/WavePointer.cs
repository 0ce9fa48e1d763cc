using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Match.Input;
using Halden.Ui.Kit;
using Halden.Ui.Pools;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Hud;

/// <summary>Points from the edge of the screen to a wave outside of it and counts its units. A tap leads the camera there.</summary>
[Template("wave_pointer")]
public sealed class WavePointer : Widget, ITickable
{
    const float size = 92, scaleSpeed = 2, scaleValue = 1.1f, holdTime = 1;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly Screen screen = null!;
    [ZInject] readonly World world = null!;

    readonly Stack container = Layers(), arrowRect = Layers();
    readonly Text countLabel = Outlined("", 30);
    readonly Button button = new();
    double startTime;
    int shownCount;
    Vector2 lastTargetWorldPos;

    /// <summary>Whether the pointer belongs to a wave. It can be hidden all the same.</summary>
    public bool IsActive
    {
        get;
        set
        {
            field = value;
            Object.Active = value;
        }
    }

    public IReadOnlyList<IEntity> TrackedEntities { get; private set; } = [];

    public void Track(IReadOnlyList<IEntity> entities) => TrackedEntities = entities;
    public void Show() => Object.Active = true;
    public void Hide() => Object.Active = false;

    /// <summary>Puts the pointer on the target, or on the edge of the picture if the target lies outside of it.</summary>
    /// <param name="view">The target in the picture: (0, 0) is its lower left corner, (1, 1) the upper right one.</param>
    public void SetPosition(Vector2 target, Vector2 view)
    {
        lastTargetWorldPos = target;
        Rect.AnchoredPosition = (Vector2.Clamp(view, Vector2.Zero, Vector2.One) - new Vector2(.5f)) * Object.Parent!.Rect.Size;
        var way = view * screen.Pixels - screen.ToPixels(Rect.Position);
        arrowRect.Rect.Rotation = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)) - 90;
    }

    public void Tick()
    {
        container.Rect.Scale = new(float.Lerp(1, scaleValue, Ease.PingPong(scaleSpeed * (clock.Scaled - startTime))));
        int count = 0;
        foreach (var entity in TrackedEntities)
            if (entity.IsValid) count++;
        if (count != shownCount) countLabel.Value = $"{count}";
        shownCount = count;
    }

    protected override void Created() => button.Clicked += OnClick;
    protected override void Enabled() => startTime = clock.Scaled;

    protected override Component Build()
    {
        arrowRect.With(Icon("arrow_up", 40, 0, SideTone.Enemy.Top).Pin(.5f, 1, 0, 22));
        var badge = Layers(Icon("wave", 46).Pin(.5f, .5f, 0, 12), countLabel.Pin(.5f, .5f, 0, -20))
            .On(SidePlate(SideTone.Enemy, 20, 20));
        container.With(arrowRect.Fill(), badge.Fill());
        return Layers(button.With(container.Fill()).Fill()).Size(size, size);
    }

    /// <summary>The camera jumps to the wave, and stays there for a moment.</summary>
    public void OnClick()
    {
        if (world.MainCamera?.Object.Get<CombatCamera>() is not { } camera) return;
        var place = Map.CellToWorld2D(Map.WorldToCell(lastTargetWorldPos));
        new Tween(Object, holdTime, () => _ => camera.Position = place);
    }

    public sealed class Factory(Scope container, GameSettings settings) : BaseFactory<WavePointer>(container)
    {
        protected override string BlueprintRef => settings.wavePointerRef;
    }
}
