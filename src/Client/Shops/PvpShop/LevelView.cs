/*
 * Fills one level of the shop with tiles and reports a click on a tile together with its level,
 * slot and place. ApplyItems empties the view and builds it from a model, ApplyItem later
 * refreshes one tile in place, and ClearItems forgets tiles and model together. The tiles stand in
 * itemViews in the order of the model's items, so one slot index serves both lists.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Shops.Items;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.PvpShop;

/// <summary>The goods of one level, two in a row.</summary>
[Template("pvp_shop_level")]
public sealed class LevelView : Widget
{
    [ZInject] readonly PvpShopItemViewFactory pvpShopItemViewFactory = null!;
    readonly Stack rows = Column(32);
    readonly Image evenShade = new(Dark(.2f));
    readonly List<ShopItemView> itemViews = [];
    PvpShopLevelModel? currentModel;

    /// <summary>With the level, the good's slot, the good and the place from which it will fly.</summary>
    public event Action<int, int, PvpShopItemModel, Vector2>? onItemChosen;

    public int Level => currentModel?.Level ?? 0;
    public int ReqExp => currentModel?.ReqExp ?? 0;

    public async Task ApplyItems(PvpShopLevelModel model, CancellationToken token)
    {
        ClearItems();
        currentModel = model;
        Object.Name = $"level_{model.Level}";
        evenShade.Object.Active = model.Level % 2 == 0;
        token = this.GetTokenWithDestroy(token);
        // Five goods give three rows, of two, two and one.
        foreach (var pair in model.Items.Chunk(2))
        {
            var row = Row(28);
            rows.With(row);
            foreach (var good in pair)
            {
                var tile = pvpShopItemViewFactory.Create(row.Object);
                await tile.ApplyItem(good, token);
                tile.onClick += OnItemClick;
                // A tile joins the list only once its good is applied, so until then ApplyItem
                // logs its slot as a wrong index.
                itemViews.Add(tile);
            }
        }
    }

    public async Task ApplyItem(int itemIndex, PvpShopItemModel model, CancellationToken token)
    {
        if (itemViews.ElementAtOrDefault(itemIndex) is { } tile) await tile.ApplyItem(model, this.GetTokenWithDestroy(token));
        else EngineConsole.LogError($"Wrong item index {itemIndex} (count {itemViews.Count})");
    }

    public void ClearItems()
    {
        Object.Name = "level_none";
        // The children are copied first, so that destroying a row can't disturb the list being
        // walked.
        foreach (var row in rows.Object.Children.ToArray()) row.Destroy();
        itemViews.Clear();
        currentModel = null;
    }

    public void OnItemClick(ShopItemModel? model, Vector2 worldPos)
    {
        // The click carries only the model, so its slot is searched for; an emptied view gives -1
        // and raises no event.
        int slot = currentModel?.Items.FindIndex(good => good == model) ?? -1;
        if (slot < 0) EngineConsole.LogError($"Unknown item: {model?.Id}");
        else onItemChosen?.Invoke(Level, slot, currentModel!.Items[slot], worldPos);
    }

    protected override Component Build() => Column(0, evenShade.Fill(), rows).Pad(44, 40, 44, 112);
}
