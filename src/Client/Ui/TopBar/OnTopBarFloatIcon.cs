using System.Numerics;
using Halden.Data;
using Quillfen.Stratum.Events;

namespace Halden.Ui.TopBar;

/// <summary>A reward was shown somewhere and flies into the top bar. Wallet and profile hold the new totals already.</summary>
/// <param name="WorldPosition">In the world of the interface.</param>
public sealed record OnTopBarFloatIcon(TopBarModeEnum Mode, CurrencyTypeEnum Currency, Vector2 WorldPosition, int Amount)
{
    public OnTopBarFloatIcon(TopBarModeEnum mode, Vector2 worldPosition, int amount) : this(mode, CurrencyTypeEnum.Unknown, worldPosition, amount) { }
    public OnTopBarFloatIcon(CurrencyTypeEnum currency, Vector2 worldPosition, int amount) : this(TopBarModeEnum.Default, currency, worldPosition, amount) { }

    /// <summary>Lets each currency among the rewards fly as one sum, and so the experience.</summary>
    public static void Raise(EventDispatcher events, Vector2 place, ItemData[] rewards)
    {
        foreach (var currency in rewards.Where(reward => reward.type == RewardTypeEnum.Currency).GroupBy(reward => reward.currencyItem))
            events.Trigger(new OnTopBarFloatIcon(currency.Key, place, currency.Sum(reward => reward.count)));
        int exp = rewards.Where(reward => reward.type == RewardTypeEnum.PlayerExp).Sum(reward => reward.count);
        if (exp > 0) events.Trigger(new OnTopBarFloatIcon(TopBarModeEnum.Level, place, exp));
    }
}
