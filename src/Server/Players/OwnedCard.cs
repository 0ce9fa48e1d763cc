namespace Server.Players;

/// <param name="Level">0 before the first copy.</param>
/// <param name="Exp">Copies towards the next level.</param>
public sealed record OwnedCard(string Card, int Level, int Exp, bool IsOpen);
