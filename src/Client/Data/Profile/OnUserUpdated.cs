/*
 * Tells that the player's own profile changed; listeners read UserController anew.
 */
namespace Halden.Data.Profile;

public sealed class OnUserUpdated;
