/*
 * Triggered by UserCardsController; it carries only the id, so listeners look up the state.
 */
using Halden.Common;

namespace Halden.Data.Inventory;

public sealed record OnUserCardChanged(CardId CardId);
