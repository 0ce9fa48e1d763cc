namespace Halden.Data.Wallet;

/// <param name="OldValue">0 when the server sent the balance.</param>
public sealed record OnMoneyChanged(CurrencyTypeEnum Type, long OldValue, long NewValue);
