/*
 * Shows an arena's icon, loaded synchronously, so the returned task is already finished or
 * cancelled.
 */
using Engine;
using Halden.Combat.Arenas;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Views;

[Template("arena")]
public class BaseArenaView : Widget
{
    readonly Image icon = new() { CatchesTaps = false };

    public Task ApplyArena(ArenaModel arena, CancellationToken token)
    {
        // Checked before anything changes, so a cancelled call leaves the former arena in place.
        if (token.IsCancellationRequested) return Task.FromCanceled(token);
        Object.Name = $"arena_{arena.ArenaId}";
        icon.Sprite = Assetry.LoadSprite(arena.Icon);
        // ClearArena switches the icon off, and a reused view would stay blank without this.
        icon.Object.Active = true;
        return Task.CompletedTask;
    }

    public void ClearArena()
    {
        Object.Name = "arena_none";
        icon.Object.Active = false;
    }

    protected override Component Build() => Layers(icon.Fill()).Size(220, 220);
}
