/*
 * A class without members, distinct from its namesake in Halden.Data.Cards.
 */
namespace Halden.Data.Catalogue;

public sealed class OnCardsLoaded;
