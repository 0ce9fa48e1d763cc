namespace Halden.Shops.PvpShop;

/// <param name="Level">Counts from 1.</param>
/// <param name="ReqExp">The experience that opens it.</param>
public sealed record PvpShopLevelModel(int Level, int ReqExp, List<PvpShopItemModel> Items)
{
    /// <summary>The threshold of a level that the game's data does not know.</summary>
    public const int Unreachable = int.MaxValue;
}
