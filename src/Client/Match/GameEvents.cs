using Halden.Combat.Maps;
using Halden.Common;

namespace Halden.Match;

/// <summary>The level is loaded, nothing stands on it yet.</summary>
public sealed record OnGameInit(LevelModel Level, PlayerId PlayerId, PlayerId[] PlayerIds);

/// <summary>Whoever needs the level has prepared itself: now it can be filled.</summary>
public sealed record OnGameInitialized(LevelModel Level, PlayerId PlayerId, PlayerId[] PlayerIds);

/// <summary>The battlefield is to be emptied.</summary>
public sealed class OnGameClear;

/// <summary>From now on the map is hidden until it is explored.</summary>
public sealed class OnFogEnabled;
