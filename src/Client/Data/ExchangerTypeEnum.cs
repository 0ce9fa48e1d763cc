/*
 * Tells kinds of exchanger apart; Unknown, being 0, is the default.
 */
namespace Halden.Data;

public enum ExchangerTypeEnum
{
    Unknown,
    CasinoTokens,
}
