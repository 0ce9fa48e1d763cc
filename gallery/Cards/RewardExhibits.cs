using Engine;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Cards;

static class RewardExhibits
{
    /// <summary>Every kind of reward, and a bonus on its reel.</summary>
    [Exhibit("reward_tiles", After = 6)]
    static Component Tiles()
    {
        ItemData[] items =
        [
            new(CurrencyTypeEnum.Soft, 240), new(CurrencyTypeEnum.Hard, 5), new(CurrencyTypeEnum.CasinoToken, 2), new(CurrencyTypeEnum.PvpShop, 12),
            Item(RewardTypeEnum.CardExp, "archer", 12), Item(RewardTypeEnum.CardExp, "storm_coil", 2), Item(RewardTypeEnum.RandomCardExp, "rare", 8), Item(RewardTypeEnum.CardUnlock, "kettle"),
            Item(RewardTypeEnum.Chest, "chest_oak"), Item(RewardTypeEnum.Chest, "chest_jade"), Item(RewardTypeEnum.Chest, "chest_sun"), Item(RewardTypeEnum.PlayerExp, "", 25),
            Item(RewardTypeEnum.ArenaUnlock, "brook"), Item(RewardTypeEnum.BiomeUnlock, "biome_forest"), Item(RewardTypeEnum.GameMetaUnlock, "slots"), Item(RewardTypeEnum.Free, ""),
        ];
        MiniRewardView[] tiles = [.. items.Select(_ => new MiniRewardView())];
        MiniRewardView token = new(), coins = new();
        Loop.Current.Post(_ =>
        {
            foreach (var (tile, item) in tiles.Zip(items)) tile.ApplyReward([item], isReel: false, default).Forget();
            token.ApplyReward([new(CurrencyTypeEnum.CasinoToken, 1)], isReel: true, default).Forget();
            coins.ApplyReward([new(CurrencyTypeEnum.Soft, 20)], isReel: true, default).Forget();
        }, null);
        return Layers(new Ground(Hue.Home).Fill(), Grid(4, 24, 24, [.. tiles, token, coins]).Pin(.5f, .5f));
    }

    static ItemData Item(RewardTypeEnum type, string item, int count = 1) => new(type, count) { item = item };
}
