using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;

namespace Halden.Match;

/// <summary>The level is loaded, nothing stands on it yet.</summary>
public sealed record OnGameInit(LevelModel Level, PlayerId PlayerId, PlayerId[] PlayerIds);

/// <summary>Whoever needs the level has prepared itself: now it can be filled.</summary>
public sealed record OnGameInitialized(LevelModel Level, PlayerId PlayerId, PlayerId[] PlayerIds);

/// <summary>Both sides are ready, and the clock runs.</summary>
public sealed record OnGameStarted(LevelModel Level, PlayerId PlayerId);

/// <summary>The servers have ended the match.</summary>
/// <param name="WinnerId">Nobody when it is a draw.</param>
/// <param name="Immediate">The match was saved and goes on another time: there is nothing to celebrate.</param>
public sealed record OnGameEnd(PlayerId WinnerId, bool Immediate);

/// <summary>The match is over and the player's state is up to date: time for the results.</summary>
public sealed record OnGameEnded(GameResultEnum Result, PlayerId WinnerId, bool Immediate);

/// <summary>The battlefield is to be emptied.</summary>
public sealed class OnGameClear;

/// <summary>The match does not come about.</summary>
public sealed class OnGameTimeOut;

/// <summary>Asks the clock of the match to stop or to go on.</summary>
/// <param name="IsLocal">Only here: the server is not told.</param>
public sealed record OnGameTimerPause(bool Pause, bool IsLocal);

/// <param name="Latency">Milliseconds between a question to the combat server and its answer.</param>
public sealed record OnLatencyUpdate(int Latency);

public sealed class OnOpponentFound;

/// <summary>The opponent lost the connection, or is back.</summary>
public sealed class OnOpponentZombieStateChanged;

/// <summary>Mana is shown from now on, or no more.</summary>
public sealed class OnManaToggle;

/// <summary>A player may field more or fewer units.</summary>
public sealed class OnMobCapabilityChanged;

/// <summary>From now on the map is hidden until it is explored.</summary>
public sealed class OnFogEnabled;
