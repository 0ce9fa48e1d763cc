/*
 * Grades a hint as neutral, bad or good; Neutral is the default.
 */
namespace Halden.Data;

public enum HintTypeEnum
{
    Neutral,
    Bad,
    Good,
}
