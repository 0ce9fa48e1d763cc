using System.Numerics;
using Halden.Data;

namespace Halden.Ui.TopBar;

/// <summary>A reward was shown somewhere and flies into the top bar. Wallet and profile hold the new totals already.</summary>
/// <param name="WorldPosition">In the world of the interface.</param>
public sealed record OnTopBarFloatIcon(TopBarModeEnum Mode, CurrencyTypeEnum Currency, Vector2 WorldPosition, int Amount)
{
    public OnTopBarFloatIcon(TopBarModeEnum mode, Vector2 worldPosition, int amount) : this(mode, CurrencyTypeEnum.Unknown, worldPosition, amount) { }
    public OnTopBarFloatIcon(CurrencyTypeEnum currency, Vector2 worldPosition, int amount) : this(TopBarModeEnum.Default, currency, worldPosition, amount) { }
}
