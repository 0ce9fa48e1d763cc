namespace Halden.Art;

/// <summary>What a figure is doing. Times are seconds of its own clock, which stands while it is frozen.</summary>
/// <param name="Time">Differs from figure to figure, so that neighbours do not move in step.</param>
/// <param name="Walk">0 stands, 1 walks.</param>
/// <param name="Shot">Seconds since its last attack; of a chest, since it was opened.</param>
/// <param name="Dead">Seconds since its death, negative while it lives.</param>
/// <param name="Age">Seconds since it was put up.</param>
/// <param name="Aim">Degrees by which its head turns; 0 looks along its z.</param>
/// <param name="Damage">Of a nexus, 0 to 3: whole, at two thirds, at one third, destroyed.</param>
public record struct Motion(
    float Time,
    float Walk = 0,
    float Shot = float.PositiveInfinity,
    float Dead = -1,
    float Age = float.PositiveInfinity,
    float Aim = 0,
    int Damage = 0);
