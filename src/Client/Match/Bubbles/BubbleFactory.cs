/*
 * Builds bubbles from templates and hands them to BubbleController, which updates them from then
 * on. The creating methods share one order: instantiate under the root of a type, give the bubble
 * its data, then register it, because registering computes the position at once. They are async
 * although they await nothing, so an exception ends up in the returned task instead of reaching
 * the caller directly. Effects that end by themselves run on a token that Dispose cancels, and
 * resource popups of one entity queue up through resourceTimes.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Ui.Pools;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Bubbles;

/// <summary>Makes what hangs over the field of one battle. When a bubble fails, the battle goes on without it.</summary>
public sealed class BubbleFactory(Scope container) : IDisposable
{
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly BubbleController uiBubbleController = null!;

    /// <summary>
    /// Passed to the effects started with PlayEffectAndDie; other bubbles don't depend on it.
    /// </summary>
    readonly CancellationTokenSource cts = new();
    /// <summary>When the last popup of an entity ends: they come one after the other.</summary>
    readonly Dictionary<IEntity, double> resourceTimes = [];

    public void Dispose() => cts.Cancel();

    /// <summary>Health and level; null when the entity is gone already.</summary>
    public async Task<IBubble?> Create(IEntity entity)
    {
        if (!entity.IsValid) return null;
        var type = entity.IsType(EntityTypeEnum.Nexus) ? UIBubbleTypeEnum.Nexus : UIBubbleTypeEnum.Entities;
        // KeyOf picks the look by owner and kind, while the type chosen above only decides the
        // root.
        var bubble = Instantiate<EntityBubble>(Blueprints.GetBubbleBlueprint(KeyOf(entity)), type);
        bubble.SetEntity(entity);
        return Register(bubble);
    }

    public async Task<IBubble> CreateDelerict(IEntity entity)
    {
        var bubble = Instantiate<DrelictBubble>(Blueprints.GetBubbleBlueprint("manaDrelictBubble"), UIBubbleTypeEnum.Entities);
        bubble.SetEntity(entity);
        return Register(bubble);
    }

    /// <param name="parent">What is dragged.</param>
    public async Task<CardPreviewTextBubble> CreateCardPreviewText(ICard card, SceneObject parent, Func<bool> isValidCell)
    {
        var bubble = Instantiate<CardPreviewTextBubble>(Blueprints.GetBubbleBlueprint("cardPreviewTextBubble"), UIBubbleTypeEnum.Effects);
        bubble.Attach(card, parent, isValidCell);
        return Register(bubble);
    }

    /// <summary>Stays until it is given to <see cref="Destroy"/>, then moves by the offset while it takes on the colour.</summary>
    public async Task<IBubble> CreateCaptureEffect(string template, IEnergyNode node, Vector2 offset, float lifeTime, Rgba color)
    {
        var bubble = Instantiate<CaptureEffectBubble>(template, UIBubbleTypeEnum.Effects);
        bubble.SetEffect(node, offset, lifeTime, Helper.ToColor(color));
        return Register(bubble);
    }

    public async Task CreateDestroyEffect(string template, Vector3 position, float effectLifeTime)
    {
        var bubble = Instantiate<DestroyEffectBubble>(template, UIBubbleTypeEnum.Effects);
        bubble.SetEffect(position, effectLifeTime);
        // Nobody awaits the effect, so this method's task completes while it is still playing.
        Register(bubble).PlayEffectAndDie(cts.Token).Forget();
    }

    public async Task CreatePlayerScoreEffect(IEntity entity)
    {
        // The faction below is worked out from the running game, and placing a bubble without one
        // would only log an error.
        if (!gameService.HasGame) return;
        var bubble = Instantiate<PlayerScoreEffectBubble>(settings.playerScoreBubbleRef, UIBubbleTypeEnum.Effects);
        // Comes before Register because it supplies the point where the bubble is placed.
        bubble.Play(entity.GetPoint(0), Helper.GetPlayerFaction(gameService, entity.PlayerId));
        Register(bubble);
    }

    /// <param name="parent">Popups with the same parent are shown one after the other; one without a parent is shown at once.</param>
    public async Task CreateResourceChangeEffect(IEntity? parent, Vector3 pos, int value, ChangeResourceEnum resource)
    {
        // Stops before anything is instantiated, so an unknown resource leaves no object behind.
        if (TemplateOf(resource, value) is not { } template)
        {
            EngineConsole.LogError($"Failed to create resource bubble: Unknown resource type {resource}");
            return;
        }
        var bubble = Instantiate<ResourceChangeBubble>(template, UIBubbleTypeEnum.Effects);
        // The popup is centred on the map cell that contains the position, wherever in the cell
        // that lies.
        bubble.Bind(Map.WorldToCenter(pos), value, resource);
        // The bubble is registered now even if its turn comes later; the first argument is the
        // delay in seconds, 0 without a parent.
        Register(bubble).PlayEffectAndDie(parent == null ? 0 : Queue(parent, bubble.LifeTime), cts.Token).Forget();
    }

    public void Destroy(IBubble bubble)
    {
        // Taken off the list first, so LateTick doesn't update a destroyed bubble.
        uiBubbleController.UnregisterBubble(bubble);
        bubble.Destroy();
    }

    /// <summary>Seconds until the popup's turn.</summary>
    float Queue(IEntity parent, float lifeTime)
    {
        // Say popups last 1.5 seconds. The first, at time 10, begins at once: it returns 0 and
        // stores 11.5. A second at 10.4 begins at 11.5, returns 1.1 and stores 13. One at 20 finds
        // 13 in the past, so Max picks the clock and it starts immediately. An entity without an
        // entry counts as 0, which gives the same result.
        double begin = Math.Max(clock.Scaled, resourceTimes.GetValueOrDefault(parent));
        resourceTimes[parent] = begin + lifeTime;
        return (float)(begin - clock.Scaled);
    }

    /// <summary>
    /// The order of the tests decides: Nexus first, then whatever is not a Tower gets a pawn
    /// bubble. Fort is only asked about for enemy towers, so an own fort that is also a Tower gets
    /// "playerTowerBubble".
    /// </summary>
    string KeyOf(IEntity entity)
    {
        bool isOwn = entity.PlayerId == gameService.PlayerId;
        if (entity.IsType(EntityTypeEnum.Nexus)) return isOwn ? "playerNexusBubble" : "enemyNexusBubble";
        if (!entity.IsType(EntityTypeEnum.Tower)) return isOwn ? "playerPawnBubble" : "enemyPawnBubble";
        return isOwn ? "playerTowerBubble" : entity.IsType(EntityTypeEnum.Fort) ? "enemyFortBubble" : "enemyTowerBubble";
    }

    /// <summary>
    /// For Capability the sign of the change picks the template: 1 or more takes the up version,
    /// while 0 and below take the down version. Null tells the caller that the resource has no
    /// popup.
    /// </summary>
    string? TemplateOf(ChangeResourceEnum resource, int value) => resource switch
    {
        ChangeResourceEnum.Mana => settings.resourceChangeManaBubbleRef,
        ChangeResourceEnum.Food => settings.resourceChangeFoodBubbleRef,
        ChangeResourceEnum.Capability => value >= 1 ? settings.resourceChangeCapUpBubbleRef : settings.resourceChangeCapDownBubbleRef,
        _ => null,
    };

    /// <summary>
    /// Passes this battle's container along with the root for the bubble's type.
    /// </summary>
    T Instantiate<T>(string template, UIBubbleTypeEnum type) where T : BaseBubble =>
        Assetry.InstantiateSync<T>(template, uiBubbleController.GetRoot(type), container);

    /// <summary>
    /// Hands back the same bubble in its own type, so callers can return it or start its effect in
    /// one expression.
    /// </summary>
    T Register<T>(T bubble) where T : BaseBubble
    {
        uiBubbleController.RegisterBubble(bubble);
        return bubble;
    }
}
