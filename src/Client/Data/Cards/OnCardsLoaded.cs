/*
 * Carries no data; CardService triggers it after all its loads succeed.
 */
namespace Halden.Data.Cards;

public sealed class OnCardsLoaded;
