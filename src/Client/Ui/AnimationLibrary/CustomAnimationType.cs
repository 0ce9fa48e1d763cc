/*
 * Tells GUIConstants which entry class plays a record; NumberScroll and FlipColor have none, so
 * their records are dropped.
 */
namespace Halden.Ui.AnimationLibrary;

public enum CustomAnimationType
{
    Punch = 1,
    LocalMove = 2,
    AlphaGroup = 3,
    AlphaChar = 4,
    LocalRotation = 5,
    Scale = 6,
    Colored = 7,
    NumberScroll = 8,
    FlipColor = 9,
    MoveFromGlobalPoint = 10,
    PunchMove = 11,
    ItemFallout = 12,
    LightColor = 13,
    Path = 14,
}
