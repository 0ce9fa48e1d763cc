namespace Halden.Combat.Buffs;

/// <summary>A part or module of the client gives a buff.</summary>
public sealed record OnBuff(IBuff Buff);

/// <summary>The server gives a buff.</summary>
public sealed record OnBuffFromServer(IBuff Buff);

/// <summary>A buff has run out.</summary>
public sealed record OnBuffEnd(IBuff Buff);

/// <summary>A part of the client lays a buff on the map.</summary>
public sealed record OnBuffAtMap(MapBuff Buff);

/// <summary>A buff on the map has run out.</summary>
public sealed record OnBuffAtMapEnd(MapBuff Buff);
