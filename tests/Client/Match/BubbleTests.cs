/*
 * Checks what hangs over towers and units in a match: the health bar, the bubble's side, its place
 * on the screen and the texts of resource changes. The tests change the model through a
 * ClientField, run the game for a moment so that the scene can follow, and then read the scene.
 * Bubble finds an entity's bubble by the entity's id, and ShownHealth reads the bar inside it.
 */
using System.Numerics;
using Engine;
using Game.Scenes;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Match;
using Halden.Match.Bubbles;

namespace Tests;

public class BubbleTests
{
    [Fact]
    public void A_bar_is_seen_while_health_is_not_full_and_goes_with_its_tower()
    {
        using var field = new ClientField();
        var tower = field.Tower("archer", 3, 3, PreparedMatch.Player);
        var victim = tower.GetModuleComponent<IVictim>()!;
        var bubble = Bubble(field, tower);
        Assert.Null(ShownHealth(field, bubble));
        victim.TakeDamage(null, victim.MaxHealth / 4);
        Assert.Equal(.75f, ShownHealth(field, bubble)!.Value, .001f);
        victim.Health = victim.MaxHealth;
        Assert.Null(ShownHealth(field, bubble));
        field.Get<EntityService>().DestroyEntity(tower, null, noEnergy: false);
        Assert.True(bubble.IsDestroyed);
    }

    [Fact]
    public void A_captured_tower_gets_the_bubble_of_its_new_side()
    {
        using var field = new ClientField();
        var tower = field.Tower("archer", 3, 3, PreparedMatch.Player);
        var old = Bubble(field, tower);
        tower.ChangeOwner(PreparedMatch.Enemy, null);
        field.Run(.1);
        Assert.True(old.IsDestroyed);
        var present = Bubble(field, tower);

        // Another tower of the same side feeds it now.
        tower.ChangeOwner(PreparedMatch.Enemy, null);
        field.Run(.1);
        // The parent may hold nothing but the bubble found before, so one that was made anew, or a
        // second beside it, would fail here.
        Assert.Equal([present], present.Parent!.Children);
    }

    [Fact]
    public void A_bubble_hangs_over_its_unit_unless_fog_hides_the_place()
    {
        using var field = new ClientField();
        var unit = field.Unit("guard", new(2.5f, 2.5f), PreparedMatch.Enemy);
        var screen = field.Get<Screen>();
        Assert.Equal(field.Get<World>().MainCamera!.ToPixels(new(2.5f, 0, 2.5f)).X, Place(), 1f);
        field.Get<GameService>().CurrentGame!.HasFoG = true;
        // A bubble under fog is found beyond the right edge of the window, so its place tells
        // whether it is seen. The unit at 2.5, 2.5 stands in tile 2, 2, and making that tile
        // visible brings the bubble back.
        Assert.True(Place() > screen.Pixels.X);
        field.Get<MapController>().SetVisibleTile(new(2, 2));
        Assert.True(Place() < screen.Pixels.X);

        float Place()
        {
            field.Run(.1);
            return screen.ToPixels(Bubble(field, unit).Rect.Position).X;
        }
    }

    [Fact]
    public void What_a_tower_gives_is_told_one_thing_after_the_other()
    {
        using var field = new ClientField();
        var tower = field.Tower("archer", 3, 3, PreparedMatch.Player);
        int[] amounts = [5, -2, 1];
        foreach (int amount in amounts) field.Get<BubbleFactory>().CreateResourceChangeEffect(tower, new(3.5f, 0, 3.5f), amount, ChangeResourceEnum.Mana);
        // Each text has about 1.2 to itself. The checks fall at .6, 1.8 and 3.0, in the middle of
        // each turn, and at 3.8 nothing is left.
        foreach (string amount in (string[])["+5", " -2", "+1"])
        {
            field.Run(.6);
            Assert.Equal(amount, Assert.Single(field.Game.See("Effects").GetBelow<Text>()).Value);
            field.Run(.6);
        }
        field.Run(.2);
        Assert.Empty(field.Game.See("Effects").Children);
    }

    static SceneObject Bubble(ClientField field, IEntity entity) => field.Game.See($"bubble_{entity.EntityId}");

    /// <summary>
    /// Gives the filled part of the bar, or null when there is no image named "fill", as with full
    /// health.
    /// </summary>
    static float? ShownHealth(ClientField field, SceneObject bubble)
    {
        field.Run(.1);
        return bubble.GetBelow<Image>().FirstOrDefault(image => image.Object.Name == "fill")?.Amount;
    }
}
