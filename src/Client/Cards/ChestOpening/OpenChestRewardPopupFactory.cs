/*
 * Makes result tiles from the templates named in the settings and puts them under the parent that
 * the caller gives. Card and currency tiles are handed back once their content has been applied;
 * the advert tile has none to wait for.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Cards;

namespace Halden.Cards.ChestOpening;

/// <summary>Makes the tiles of a chest's results.</summary>
public sealed class OpenChestRewardPopupFactory(Scope container, GameSettings settings) : IDefaultBindGlobal
{
    public Task<OpenChestAdRewardView> CreateAdReward(SceneObject parent, CancellationToken token) =>
        Task.FromResult(Create<OpenChestAdRewardView>(settings.openChestAdRewardRef, parent, token));

    public async Task<OpenChestCardRewardView> CreateCardReward(
        ICard card, int amount, SceneObject parent, CancellationToken token)
    {
        var tile = Create<OpenChestCardRewardView>(settings.openChestCardRewardRef, parent, token);
        await tile.ApplyCard(card, amount, token);
        return tile;
    }

    public async Task<OpenChestCurrencyRewardView> CreateCurrencyReward(
        CurrencyTypeEnum currency, int amount, SceneObject parent, CancellationToken token)
    {
        var tile = Create<OpenChestCurrencyRewardView>(settings.openChestCurrencyRewardRef, parent, token);
        await tile.ApplyCurrency(currency, amount, token);
        return tile;
    }

    T Create<T>(string key, SceneObject parent, CancellationToken token) where T : Component
    {
        // Checked before anything is made, so a cancelled opening leaves no new tile under the
        // parent. Later cancellation is up to the tile's own apply method.
        token.ThrowIfCancellationRequested();
        return Assetry.InstantiateSync<T>(key, parent, container);
    }
}
