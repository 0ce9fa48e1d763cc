namespace Halden.Combat.Buffs;

/// <summary>A part or module of the client gives a buff.</summary>
public sealed record OnBuff(BuffDef Buff);

/// <summary>The server gives a buff.</summary>
public sealed record OnBuffFromServer(BuffDef Buff);

/// <summary>A buff has run out.</summary>
public sealed record OnBuffEnd(BuffDef Buff);
