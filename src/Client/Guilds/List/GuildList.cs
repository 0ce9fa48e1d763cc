using Engine;
using Halden.App;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.List;

/// <summary>Guilds one below the other. The entries of one list serve the next.</summary>
public sealed class GuildList : Widget
{
    readonly Stack itemsContainer = Column(12);
    readonly BusySign itemsThrobber = new(140);
    readonly List<GuildListItemView> itemViews = [];

    public bool IsBusy { set => itemsThrobber.Object.Active = value; }

    public async Task Show(GuildModel[] guilds, GuildListItemViewFactory factory, CancellationToken token)
    {
        token = this.GetTokenWithDestroy(token);
        foreach (var spare in itemViews.Skip(guilds.Length)) spare.Object.Destroy();
        itemViews.RemoveAll(entry => entry.Object.IsDestroyed);
        while (itemViews.Count < guilds.Length) itemViews.Add(factory.Create(itemsContainer.Object));

        var filling = Task.WhenAll(itemViews.Zip(guilds, (entry, guild) => entry.ApplyGuild(guild, token)));
        // Entries that are ready at once stay in sight: the player may be pressing one.
        itemsContainer.Object.Active = filling.IsCompleted;
        IsBusy = !filling.IsCompleted;
        await filling;
        itemsContainer.Object.Active = true;
        IsBusy = false;
    }

    protected override Component Build()
    {
        IsBusy = false;
        return Column(0, itemsContainer, itemsThrobber.Pin(.5f, 1, 0, -240)).Align(.5f, 1);
    }
}
