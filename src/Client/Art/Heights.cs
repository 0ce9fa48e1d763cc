namespace Halden.Art;

/// <summary>How high above the ground the game places things.</summary>
public static class Heights
{
    public const float Tower = .018f, Cell = .049f, Effect = .075f, EnergyLine = .085f, Package = .1f, Walking = .1f, Flying = .7f;
}
