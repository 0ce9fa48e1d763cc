using Autofac;
using Engine;
using Halden.App;
using Halden.Cards.Tooltips;
using Halden.Combat.Buffs;
using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;
using Halden.Combat.Paths;
using Halden.Combat.Projectiles;
using Halden.Combat.Registry;
using Halden.Combat.Views;
using Halden.Data;
using Halden.Match.Battle;
using Halden.Match.Bubbles;
using Halden.Match.Hand;
using Halden.Match.Handlers;
using Halden.Match.Hud;
using Halden.Match.Input;
using Halden.Match.Results;
using Halden.Match.States;
using Halden.Match.Training;
using Halden.Pve.Battle;
using Halden.Pve.Pause;
using Halden.Pve.Waves;
using Halden.Scenarios.Missions;
using Quillfen.Stratum.Events;

namespace Halden.Match;

/// <summary>
/// Sets up a battle in its scene. Its singletons live in a scope of their own, which ends with the scene
/// and is out of reach as soon as the next one begins.
/// </summary>
[Template("scenes/game")]
public sealed class GameInstaller : Component
{
    [ZInject] readonly Scope project = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    Scope battle = null!;

    protected override void Created()
    {
        battle = new(project, Install);
        TheGame.gameContainer = battle;
        Object.Scope = battle;
        eventDispatcher.Subscribe<OnSceneChange>(OnSceneChange);
        battle.Start();
        var camera = new CombatCamera();
        this.With(camera, new CameraPan(camera), new PlayerInput(camera), new BuildAreaHighlight(), new FogBehaviour());
    }

    protected override void Destroyed()
    {
        // The change that ends this scene may have been announced before the scene was loaded.
        if (TheGame.gameContainer == battle) OnSceneChange();
        battle.Dispose();
    }

    void OnSceneChange()
    {
        eventDispatcher.Unsubscribe<OnSceneChange>(OnSceneChange);
        TheGame.gameContainer = null;
    }

    /// <summary>
    /// The singletons tick in this order, after the server's commands and before the scene's components. Presenters that must
    /// not exist before somebody asks for them are bound with SingleOnRequest.
    /// </summary>
    static void Install(ContainerBuilder builder)
    {
        builder.Single<EntityService>();
        builder.Single<BuffController>();
        builder.Single<EnergyPathVisualizer>();

        builder.Single<GameController>();
        builder.Single<ManaController>();
        builder.Single<MatchPause>();
        builder.Single<MissionController>();
        builder.Single<WaveController>();
        builder.Single<NetworkController>();
        builder.Single<NetworkEventsStorage>();
        builder.Single<BubbleFactory>();
        builder.Single<BuildRequests>();
        builder.Single<BufferFactory>();
        builder.Single<BuffFactory>();
        builder.Single<EffectFactory>();
        builder.Single<EnergyController>();
        builder.Single<EnergyPackageBehaviour.Factory>();
        builder.Single<EnergyPackageBehaviour.EnemyFactory>();
        builder.Single<EnergyPackageBehaviour.CaptureFactory>();
        builder.Single<PathLineFactory>();
        builder.Single<EnemyPathLineFactory>();
        builder.Single<CapturePathLineFactory>();
        builder.Single<EntityController>();
        builder.Single<GameDeckController>();
        builder.Single<EntityViewFactory>();
        builder.Single<CrowdSpacing>();
        builder.Single<HitFlashes>();
        builder.Single<MapTemplateFactory>();
        builder.Single<MatchSounds>();
        builder.Single<MathUtils>();
        builder.Single<ModuleFactory>();
        builder.Single<PartActivatorFactory>();
        builder.Single<PartFactory>();
        builder.Single<PathFinder>();
        builder.Single<PawnFactory>();
        builder.Single<ProjectilePool>();
        builder.Single<CardTooltipPool>();
        builder.Single<SpellFactory>();
        builder.Single<TowerFactory>();
        builder.Each<StateMachine>();
        builder.Single<BattlefieldLoader>();
        builder.SingleOnRequest<CombatTutorialPresenter>();
        builder.SingleOnRequest<GamePresenter>();
        builder.SingleOnRequest<SurvivalGamePresenter>();
        builder.SingleOnRequest<TrainingPresenter>();
        builder.SingleOnRequest<GamePausePresenter>();
        builder.Single<GameResultsPresenter>();
        builder.Single<GameDictionaryFactory>();
        builder.Single<WavePointer.Factory>();
    }
}
